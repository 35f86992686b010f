using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>Finds the popup that belongs to an identifier.</summary>
public sealed class IDToInstantiatorDictionary : Asset
{
    /// <summary>The identifiers of all popups, by the names that the server uses for them.</summary>
    public StringStringVariable IdAll = null!;

    public StringVariableConfigDictionary StringVariableConfigDictionary = null!;
    public DesignConfigHolderV2 DesignConfigHolderV2 = null!, DesignConfigHolderV2FloatingIcons = null!;
    public GameObjectLocator GameObjectLocatorCanvasPopups = null!;

    private readonly Dictionary<Type, PanelHandlerRegistry> registries = [];

    public Dictionary<StringVariable, PanelHandlerRegistry> Elements { get; } = [];
    public Dictionary<StringVariable, PanelProperties> Elements2 { get; } = [];

    /// <summary>Declares a popup. variableName is the variable that opens it; identifier is its name for server and analytics.</summary>
    public PanelProperties Add<T>(string variableName, string identifier) where T : PanelHandler, new()
    {
        var id = Game.Assets.Get<StringVariable>(variableName);
        id.Value = identifier;
        IdAll.Elements[identifier] = id;
        registries.TryAdd(typeof(T), new PanelHandlerRegistry(GameObjectLocatorCanvasPopups, static () => new T()));
        Elements[id] = registries[typeof(T)];
        return Elements2[id] = new PanelProperties(this, id, Elements[id]);
    }

    /// <summary>The popup of this class, for callers that must give it something before it opens.</summary>
    public T Get<T>() where T : PanelHandler => (T)registries[typeof(T)].GetPanelHandler();

    internal void Register(PanelHandler panel) => registries.GetValueOrDefault(panel.GetType())?.Register(panel);
}
