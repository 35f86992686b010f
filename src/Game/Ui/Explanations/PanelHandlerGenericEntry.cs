/*
 * Decides on a tap whether the player sees the introduction of the coin slot or goes straight in.
 * OnButtonClickedCoinSlot keeps the tapped event's config and checks a saved preference; ShowPanel
 * then fits the panel to the current design and waits for its background. Both the button in the
 * popup and later taps on the icon enter through StartEntryTransition.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Slot;

namespace Bistro.Game.Ui;

/// <summary>The popup that introduces the coin slot, once for each event, before the player enters it.</summary>
public sealed class PanelHandlerGenericEntry : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public DesignConfigCoinSlot DesignConfigCoinSlot = null!;
    public GameEvent StartEntryTransition = null!;

    private readonly Picture ImageBackground = new() { RelativeSize = Vector2.One, Fit = PictureFit.Stretch };
    private readonly Title TextTitle = new();
    private readonly Text TextInfo = new() { FontSize = 34 }, TextInfoUnlock = new() { FontSize = 24 };
    private readonly PanelHandlerTimer PanelHandlerTimer = new()
    {
        Type = TimerType.EndsIn, TextCountdown = new() { Position = new(0, -244), FontSize = 26, Style = PanelColor.Night.TextStyle },
    };

    /// <summary>
    /// The event of the last tap. It is null until then, and ShowPanel passes a null countdown to
    /// the timer in that case.
    /// </summary>
    private Config? config;

    /// <summary>Answers a tap on the coin slot's icon. The first tap opens the popup, and later ones open the coin slot itself.</summary>
    public void OnButtonClickedCoinSlot(Config eventConfig)
    {
        config = eventConfig;
        // The id is part of the key, so a new event shows the popup again: id 7 gives
        // EntryPopupShown_7. Configs without an id share one key.
        string id = config.ConfigId ?? "", key = $"EntryPopupShown_{id}";
        if (Game.Preferences.Has(key))
        {
            StartEntryTransition.Raise();
            return;
        }
        // Saved before the popup opens, so it counts as seen even if the player closes it without
        // entering.
        Game.Preferences.Set(key, id);
        Game.Preferences.Save();
        ShowPanel();
    }

    /// <summary>
    /// The design is fetched at every opening and not in CreatePanel, so the panel follows
    /// whichever design is current.
    /// </summary>
    public override void ShowPanel() => ShowWhenReady(wait =>
    {
        var design = DesignConfigCoinSlot.GetCurrentDesignConfig();
        Apply(design);
        PanelHandlerTimer.CountdownData = config?.CountdownData;
        wait.For(ImageBackground, design.EntryPopupBackground);
    });

    public void OnButtonClickedEntry()
    {
        // Closing with the frame's own button only hides the popup; this way also starts the
        // transition.
        HidePanel();
        StartEntryTransition.Raise();
    }

    protected override SceneObject CreatePanel() => new PopupFrame
    {
        Closed = HidePanel, Position = new(0, -40), Size = new(560, 780),
        Content =
        {
            Components = { PanelHandlerTimer },
            Children =
            {
                new Mask
                {
                    // The negative size is added to the full size of the parent, which leaves the
                    // mask 20 narrower and 36 lower, so the background stays inside the frame's
                    // border.
                    RelativeSize = Vector2.One, Size = new(-20, -36), Position = new(0, -8), Radius = 26, Children = { ImageBackground },
                },
                TextTitle, PanelHandlerTimer.TextCountdown, TextInfo, TextInfoUnlock,
                new PushButton
                {
                    Name = "Enter", Text = LocalizationManager.MenuPlay(), Anchor = Place.Bottom, Position = new(0, 82),
                    Size = new(360, 108),
                    Clicked = OnButtonClickedEntry,
                },
            },
        },
    };

    private void Apply(DesignConfigCoinSlot design)
    {
        design.EntryPopupTitle.PutOn(TextTitle);
        design.EntryPopupInfo.PutOn(TextInfo);
        design.EntryPopupInfoUnlock.PutOn(TextInfoUnlock);
        TextTitle.Value = LocalizationManager.CoinSlotTitle(design.StringLocalizationEntryPopupTitle);
        (TextTitle.Style, TextTitle.LetterSpacing) = (design.EntryPopupTitleTextStyle, design.EntryPopupTitleTextCharacterSpacing);
        (TextInfo.Value, TextInfo.Style, TextInfo.Arch) =
            (LocalizationManager.EntryPopupInfo(), design.EntryPopupInfoTextStyle, design.EntryPopupInfoTextArch);
        (TextInfoUnlock.Value, TextInfoUnlock.IsActive) = (LocalizationManager.EntryPopupUnlock(), design.IsEntryPopupInfoUnlockEnabled);
    }
}
