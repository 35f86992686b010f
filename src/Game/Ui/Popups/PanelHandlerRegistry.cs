using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// Hands out the one popup of a class, and builds it when it is first needed. It lives until the game starts anew.
public sealed class PanelHandlerRegistry(GameObjectLocator popupCanvas, Func<PanelHandler> create)
{
    private PanelHandler? panelHandler;

    public bool HasPanelHandler => panelHandler is { IsDestroyed: false };

    public PanelHandler GetPanelHandler()
    {
        if (HasPanelHandler) return panelHandler!;
        var canvas = popupCanvas.ObjectHeld ?? throw new InvalidOperationException("There is no InstantiatorPopup to show popups");
        panelHandler = create();
        canvas.Children.Add(panelHandler);
        return panelHandler;
    }

    /// A popup that a scene has brought along is the one to hand out.
    internal void Register(PanelHandler panel)
    {
        if (!HasPanelHandler) panelHandler = panel;
    }
}

/// All that is known about one identifier. Config and designs stand in the tables that icons and popups read.
public sealed class PanelProperties(IDToInstantiatorDictionary tables, StringVariable id, PanelHandlerRegistry registry)
{
    public StringVariable ID => id;
    public PanelHandlerRegistry PanelHandlerRegistry => registry;

    /// The feature behind the popup. Its id keys the mark of popups that a queue shows only once.
    public Config? Config
    {
        get => tables.StringVariableConfigDictionary.Elements.GetValueOrDefault(id);
        set => Put(tables.StringVariableConfigDictionary.Elements, value);
    }

    public DesignConfig? DesignConfigPanel
    {
        get => tables.DesignConfigHolderV2.DesignConfigs.GetValueOrDefault(id);
        set => Put(tables.DesignConfigHolderV2.DesignConfigs, value);
    }

    public DesignConfig? DesignConfigFloatingIcon
    {
        get => tables.DesignConfigHolderV2FloatingIcons.DesignConfigs.GetValueOrDefault(id);
        set => Put(tables.DesignConfigHolderV2FloatingIcons.DesignConfigs, value);
    }

    /// Both in one call, for a feature's line.
    public PanelProperties With(Config? config, DesignConfig? design = null)
    {
        (Config, DesignConfigPanel) = (config, design);
        return this;
    }

    private void Put<T>(Dictionary<StringVariable, T> table, T? value) where T : class
    {
        if (value == null) table.Remove(id);
        else table[id] = value;
    }
}
