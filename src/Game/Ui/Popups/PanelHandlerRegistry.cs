using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// Hands out one popup, and builds it when it is first needed. It lives until the game starts anew.
public sealed class PanelHandlerRegistry(Func<PanelHandler> create)
{
    private PanelHandler? panelHandler;

    public PanelHandler GetPanelHandler(SceneObject popupCanvas)
    {
        if (panelHandler is { IsDestroyed: false }) return panelHandler;
        panelHandler = create();
        popupCanvas.Children.Add(panelHandler);
        return panelHandler;
    }
}

/// All that is known about one identifier.
public sealed class PanelProperties
{
    public PanelHandlerRegistry? PanelHandlerRegistry { get; set; }

    /// The feature behind the popup. Its id keys the mark of popups that a queue shows only once.
    public Config? Config { get; set; }
}

/// Which popup belongs to which identifier.
public sealed class IDToInstantiatorDictionary : Asset
{
    /// The same identifiers by their texts, for the server's queues.
    public StringStringVariable IdAll = null!;

    public Dictionary<StringVariable, PanelHandlerRegistry> Elements { get; } = [];
    public Dictionary<StringVariable, PanelProperties> Elements2 { get; } = [];

    /// Makes a popup known: by the variable that its openers name, and the text that server and analytics use.
    public PanelProperties Add<T>(string variableName, string identifier) where T : PanelHandler, new()
    {
        var id = Game.Assets.Get<StringVariable>(variableName);
        id.Value = identifier;
        IdAll.Elements[identifier] = id;
        Elements[id] = new PanelHandlerRegistry(static () => new T());
        return Elements2[id] = new PanelProperties { PanelHandlerRegistry = Elements[id] };
    }
}
