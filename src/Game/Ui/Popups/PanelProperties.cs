using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>What belongs to one popup identifier: its config and its designs, from the tables that popups and icons read.</summary>
public sealed class PanelProperties(IDToInstantiatorDictionary tables, StringVariable id, PanelHandlerRegistry registry)
{
    public StringVariable ID => id;
    public PanelHandlerRegistry PanelHandlerRegistry => registry;

    /// <summary>The config of the popup's feature. By its ConfigId, the game remembers whether the popup has been shown.</summary>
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

    /// <summary>Sets the popup's config and its design in one call.</summary>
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
