using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>Which popup belongs to which identifier.</summary>
public sealed class IDToInstantiatorDictionary : Asset
{
    /// <summary>The same identifiers by their texts, for the server's queues.</summary>
    public StringStringVariable IdAll = null!;

    public StringVariableConfigDictionary StringVariableConfigDictionary = null!;
    public DesignConfigHolderV2 DesignConfigHolderV2 = null!, DesignConfigHolderV2FloatingIcons = null!;
    public GameObjectLocator GameObjectLocatorCanvasPopups = null!;

    private readonly Dictionary<Type, PanelHandlerRegistry> registries = [];

    public Dictionary<StringVariable, PanelHandlerRegistry> Elements { get; } = [];
    public Dictionary<StringVariable, PanelProperties> Elements2 { get; } = [];

    /// <summary>Makes a popup known: by the variable that its openers name, and the text that server and analytics use.</summary>
    public PanelProperties Add<T>(string variableName, string identifier) where T : PanelHandler, new()
    {
        var id = Game.Assets.Get<StringVariable>(variableName);
        id.Value = identifier;
        IdAll.Elements[identifier] = id;
        registries.TryAdd(typeof(T), new PanelHandlerRegistry(GameObjectLocatorCanvasPopups, static () => new T()));
        Elements[id] = registries[typeof(T)];
        return Elements2[id] = new PanelProperties(this, id, Elements[id]);
    }

    /// <summary>The popup of that class, for who has to hand it something before it opens.</summary>
    public T Get<T>() where T : PanelHandler => (T)registries[typeof(T)].GetPanelHandler();

    internal void Register(PanelHandler panel) => registries.GetValueOrDefault(panel.GetType())?.Register(panel);
}
