using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>All that is known about one identifier. Config and designs stand in the tables that icons and popups read.</summary>
public sealed class PanelProperties(IDToInstantiatorDictionary tables, StringVariable id, PanelHandlerRegistry registry)
{
    public StringVariable ID => id;
    public PanelHandlerRegistry PanelHandlerRegistry => registry;

    /// <summary>The feature behind the popup. Its id keys the mark of popups that a queue shows only once.</summary>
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

    /// <summary>Both in one call, for a feature's line.</summary>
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
