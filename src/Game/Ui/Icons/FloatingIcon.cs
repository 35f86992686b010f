using System.Globalization;
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>The icon of a feature at the side of a page: a round button with a timer, a badge, a rank, a lock and a bubble.</summary>
public sealed partial class FloatingIcon(FloatingIconRow row) : Component
{
    private const float ShakeSeconds = 0.5f, WidgetSeconds = 0.5f, WidgetLeavesAt = 2.5f;

    public AwaitedTap AwaitedTap = null!;
    public LocalizationManager LocalizationManager = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public PopupOpener PopupOpener = null!;
    public IDVariableHolder ID_Clicked = null!;
    public StringBoolDictionary DisplayedConfigDictionary = null!;
    public StringVariable CurrentSeason = null!, CurrentSubSeason = null!;
    public GameEvent UIDisabledButtonClick = null!, TurnOffAutoSpin = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip LockSFX = null!, WidgetSFX = null!;

    private double unlocksAnimationEnd;
    private Sequence? widgetSequence;

    public FloatingIconRow Row => row;
    public Config Config => row.Config;

    /// <summary>The variant of the icon's design that is used now.</summary>
    public DesignConfigFloatingIcon Design { get; private set; } = row.Design;

    /// <summary>Whether the feature is available, so that the icon should be on the screen.</summary>
    public bool IsActive { get; set; } = true;

    /// <summary>Whether the icon has slid onto the screen.</summary>
    public bool IsVisible { get; internal set; }

    /// <summary>The icon's place in its column, from 0. IconOrderBackend is the order that the server gave.</summary>
    public int IconOrder { get; internal set; } = row.Config.FloatingIconOrder;
    public int IconOrderBackend { get; } = row.Config.FloatingIconOrder;

    public bool IsMoving => Motion is { IsEnded: false };

    internal Tween? Motion { get; set; }

    /// <summary>Whether the badge stays as it is, because rewards are still flying.</summary>
    internal bool NotificationUpdateLocked { get; set; }

    private bool IsLocked => Design.IsUnlocked?.Invoke() == false;

    public static string CountText(int count) => count switch
    {
        <= 0 => "",
        < 100 => count.ToString(CultureInfo.InvariantCulture),
        _ => "+99",
    };

    public void OnButtonClicked()
    {
        if (row.IsFollowedAfterSpins) TurnOffAutoSpin.Raise();
        if (!AwaitedTap.IsDue(this, OnButtonClicked)) return;
        if (IsLocked)
        {
            UIDisabledButtonClick.Raise();
            PlayUnlocksAnimation();
            return;
        }
        DisplayedConfigDictionary.Mark(Config.ConfigId);
        ID_Clicked.Value = row.Id;
        Config.OnButtonClickEvent.Raise();
        if (row.Raises != null) Game.Assets.Get<GameEvent>(row.Raises).Raise();
        if (IDToInstantiatorDictionary.Elements.ContainsKey(row.Id)) PopupOpener.Open(row.Id);
    }

    /// <summary>Looks for the icon's variant that fits the season, and shows the icon anew if it has changed.</summary>
    public void SetSkin()
    {
        var variant = row.Design.GetCurrentDesignConfig(CurrentSeason.Value, CurrentSubSeason.Value);
        bool isOther = !ReferenceEquals(variant, Design);
        Design = variant;
        if (isOther) SetGraphic();
        else SetSkeletalSkin();
        if (Design.IsUnlocked != null) SetLockIconStatus(IsLocked);
    }

    public void ToggleFloatingIcon(bool status)
    {
        button.IsInteractable = status;
        if (!status) return;
        SetRank();
        SetNotification();
    }

    public void SetRank()
    {
        int rank = Design.RankVariable?.Invoke() ?? 0;
        textRank.Value = CountText(rank);
        (backgroundRank.IsActive, medal.IsActive) = (rank > 0, rank is >= 1 and <= 3);
        if (medal.IsActive) medal.ShownLayers = RankMark.Medals[rank - 1];
    }

    /// <summary>Shows the badge: a number, or on the left a dot if the player hasn't looked at the feature today.</summary>
    public void SetNotification()
    {
        if (NotificationUpdateLocked || string.IsNullOrEmpty(Config.ConfigId)) return;
        int count = Design.NotificationVariable?.Invoke() ?? 0;
        bool isUnseen = count == 0 && Design.IsLeft && !DisplayedConfigDictionary.Elements.GetValueOrDefault(Config.ConfigId, true);
        ShowNotification(Design.HasNotification && !IsLocked && (count > 0 || isUnseen), CountText(count));
    }

    public void SetEmptyNotification(bool isActive) => ShowNotification(isActive, "");

    public void UpdateTimer()
    {
        long seconds = Config.CountdownData.RemainingTimeCountdown;
        bool isCounted = Config.HasLimitedCount && !Design.HasTimer;
        backgroundTimer.IsActive = IsActive && (isCounted || (Design.HasTimer && seconds > 0));
        if (backgroundTimer.IsActive)
            timerText.Value = isCounted ? $"{Config.GetCount()}/{Config.GetMaxCount()}" : LocalizationManager.ToDH(seconds);
        else if (Design.HasTimer) ToggleFloatingIcon(false);
    }

    public void SetLockIconStatus(bool status) => lockIcon.IsActive = status;

    /// <summary>Shakes the lock and tells at which level the feature opens.</summary>
    public void PlayUnlocksAnimation()
    {
        if (Game.Time.Now < unlocksAnimationEnd) return;
        PlayUnlocksLockIconAnimation();
        NotificationControllerLocator.ObjectHeld?.DisplayNotificationFloatingIconUnlock($"{Design.LevelToUnlock}");
    }

    public void PlayUnlocksLockIconAnimation()
    {
        unlocksAnimationEnd = Game.Time.Now + ShakeSeconds;
        AudioSourceHolder.PlaySFX(LockSFX);
        lockIcon.ShakeLock(sound: "");
    }

    public void SetWidgetText(string text) => widget.Text = text;

    public void PlayWidgetAnimation()
    {
        ResetWidgetAnimation();
        widget.IsActive = true;
        AudioSourceHolder.PlaySFX(WidgetSFX);
        widgetSequence = NewSequence()
            .Insert(0, widget.ScaleTo(1, WidgetSeconds).Ease(Ease.OutBack))
            .Insert(WidgetLeavesAt, widget.ScaleTo(0, WidgetSeconds).Ease(Ease.OutQuad))
            .AppendCall(() => widget.IsActive = false);
    }

    public void ResetWidgetAnimation()
    {
        widgetSequence?.Kill();
        (widget.IsActive, widget.Scale) = (false, Vector2.Zero);
    }

    protected override void Awake()
    {
        Design = row.Design.GetCurrentDesignConfig(CurrentSeason.Value, CurrentSubSeason.Value);
        SetGraphic();
        SetSkin();
        SetProgressBar();
        if (row.Design.GameObjectLocator is { } locator) Game.Assets.Get<GameObjectLocator>(locator).ObjectHeld = Object;
    }
}
