using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Shop;
using Bistro.Game.Ui;

namespace Bistro.Game.LiveOps;

/// <summary>
/// The base of all popups with missions. They fetch the player's progress before they open, take no taps while a claim is shown, and close
/// when their day or their game is over. All of them hear of each claim, but only the open one shows it.
/// </summary>
public abstract class PanelHandlerAchievements : PanelHandler
{
    protected const float EntranceDelay = 0.25f;

    public LocalizationManager LocalizationManager = null!;
    public AchievementAnalytics AchievementAnalytics = null!;
    public StringVariableConfigDictionary StringVariableConfigDictionary = null!;
    public DesignConfigHolderV2 DesignConfigHolderV2 = null!;
    public StringBoolDictionary DisplayedConfigDictionary = null!;
    public IntVariable AchievementGetGameType = null!, ClaimedAchievementGameType = null!;
    public GameEvent RequestAchievementPlayer = null!, ResponseConfigAchievements = null!, OnClosedAchievementsPanel = null!;
    public GameObjectLocator MenuTarget = null!;

    private readonly Picture header = new() { Size = new(552, 200) };
    private readonly TimeLeft timer = new(type: TimerType.EndsIn) { Size = new(230, 52) };
    private readonly Button contentBlocker = new() { Name = "ContentBlocker", RelativeSize = Vector2.One, IsMerePlay = true };

    /// <summary>The claims that the player has tapped while another one was shown. Each is sent in its turn.</summary>
    private readonly Queue<Action> keptClaims = new();
    private PushButton? keptButton;

    /// <summary>Holds everything that flies after a claim, and plays the animations.</summary>
    private readonly SceneObject stage = new() { RelativeSize = Vector2.One };
    private (string? Id, int Day) shown;

    protected AchievementConfig Config { get; private set; } = null!;
    protected DesignConfigAchievements Design { get; private set; } = null!;
    protected PopupFrame Frame { get; } = new() { Position = new(0, 50), TitleArch = 12 };
    protected Picture Hero { get; } = new() { Position = new(0, -14), Size = new(168) };
    protected virtual float Height => 1120;
    protected virtual string Header => Design.Header;
    protected virtual string Title => LocalizationManager.AchievementTitle(PopupTypeID!.Value);
    protected virtual IEnumerable<PlayerProduct> UnboughtProducts =>
        Config is { IsBuyable: true, AchievementProduct: { } one } ? [one] : [];

    /// <summary>Whether the player sees a waiting circle until the server has replied.</summary>
    protected virtual bool ShowsCircle => false;

    /// <summary>Whether the mission game counts as seen once its popup has opened. If not, its icon keeps the dot.</summary>
    protected virtual bool CountsAsSeen => Config.IsClaimedAllAchievements();

    /// <summary>Where claimed prizes fly to: the top bar's menu button or, without one, the popup's own picture.</summary>
    protected SceneObject PrizeTarget => MenuTarget.ObjectHeld ?? Hero;

    private bool IsOwnClaim => Config != null && ClaimedAchievementGameType.Value == Config.GameType;

    public override void SetPanelConfigByTypeIndex() => (Config, Design) =
        ((AchievementConfig)StringVariableConfigDictionary.Elements[PopupTypeID!],
            DesignConfigHolderV2.Get<DesignConfigAchievements>(PopupTypeID!)!);

    public override bool CheckQueueAvailability() => Config.GetAvailability();

    public override void SetIsPopupDisplayedBefore() => DisplayedConfigDictionary.Mark(Config.ConfigId, CountsAsSeen);

    public override void ShowPanel()
    {
        if (CurrentPanelStatus != PanelStatus.Hidden) return;
        SetPanelConfigByTypeIndex();
        if (!CheckQueueAvailability()) return;
        ShowWhenReady(wait =>
        {
            wait.ShowsCircle = ShowsCircle;
            wait.For(header, Header);
            RequestProgress(wait, then: () =>
            {
                if (!CheckQueueAvailability()) HidePanel();
                else if (UnboughtProducts.Any()) wait.ForPrices(UnboughtProducts);
            });
        }, SetPanel);
    }

    protected internal override void OnBackKey()
    {
        if (PanelBase.Children.OfType<SubPopup>().FirstOrDefault(sheet => sheet.IsActive) is { } open) open.Hide();
        else base.OnBackKey();
    }

    [Hears("ResponseConfigAchievements"), Hears("ResponsePlayerProgressMultipack")]
    public void CloseIfOutdated()
    {
        if (CurrentPanelStatus == PanelStatus.Visible && (!Config.IsAvailable || shown != (Config.ConfigId, Config.CompletedDay)))
            HidePanel();
    }

    [Hears("RequestAchievementClaim")]
    public void ObserveRequestAchievementClaim()
    {
        if (!IsVisible || !IsOwnClaim) return;
        SetContentBlocker(true);
        contentBlocker.Clicked = KeepTap;
    }

    [Hears("ResponseAchievementClaim")]
    public void ObserveResponseAchievementClaim()
    {
        if (!IsOwnClaim) return;
        bool isGranted = Config is { IsAchievementClaimSuccess: true, IsAvailable: true };
        if (isGranted) ReportClaim();
        else ForgetTaps();

        // The popup was closed before the reply came. Without this event, the prize would wait for the next login.
        if (!IsPanelActive) OnClosedAchievementsPanel.Raise();
        else if (!isGranted) SetContentBlocker(false);
        else if (CurrentPanelStatus == PanelStatus.Visible) PlayBlocking(OnAchievementClaim, "AchievementClaim");
    }

    public void SetContentBlocker(bool isEnabled) => contentBlocker.IsActive = isEnabled;

    protected virtual void RequestProgress(PopupWait wait, Action then)
    {
        wait.For(ResponseConfigAchievements, then);
        AchievementGetGameType.Value = Config.GameType;
        RequestAchievementPlayer.Raise();
    }

    /// <summary>Adds to the popup of a mission game what only this game has, below the header.</summary>
    protected abstract void CreateContent();

    protected abstract void Fill();

    protected abstract void CreateRowAnimation(Sequence show);

    /// <summary>Reports a claim to analytics when the server has granted it. Called even if the popup is closed.</summary>
    protected virtual void ReportClaim()
    {
    }

    /// <summary>Returns an action that claims the tapped mission after the claim that is still shown; null if there is none.</summary>
    protected virtual Action? ClaimLater(SceneObject tapped) => tapped.Parent?.Get<AchievementRowObject>()?.ClaimLater();

    /// <summary>Adds to the sequence the animation for a mission whose claim the server has granted.</summary>
    protected abstract void OnAchievementClaim(Sequence show);

    /// <summary>Plays an animation. The popup takes no taps until it has ended.</summary>
    protected void PlayBlocking(Action<Sequence> compose, string sound = "")
    {
        SetContentBlocker(true);
        if (sound != "") stage.PlaySound(sound);
        var show = stage.NewSequence();
        compose(show);
        show.AppendCall(() => SetContentBlocker(false)).AppendCall(ActOnKeptTaps);
    }

    /// <summary>Adds a part to the popup, with its middle "y" below the upper edge.</summary>
    protected void Put(SceneObject part, float y, float x = 0)
    {
        (part.Anchor, part.Position) = (Place.Top, new(x, y));
        Frame.Content.Children.Add(part);
    }

    protected static Text NewNote() =>
        new() { Size = new(540, 60), FontSize = 24, MaxLines = 2, Style = AchievementRowObject.Ink };

    protected static FlatButton NewInfoButton(Action clicked) => new()
    {
        Name = "Info",
        Size = new(60),
        Clicked = clicked,
        Children = { new Picture { Source = "Info", RelativeSize = Vector2.One } },
    };

    protected sealed override SceneObject CreatePanel()
    {
        (Frame.Size, Frame.Closed) = (new(580, Height), HidePanel);
        header.Children.Add(Hero);
        Put(header, 114);
        Put(timer, 206);
        CreateContent();
        Frame.Content.Children.Add(contentBlocker, stage);
        return Frame;
    }

    protected override void Start() => Hero.ScaleTo(1.05f, 1.2f).Ease(Ease.InOutSine).Loop(kind: LoopKind.Yoyo);

    protected override void OnPanelPostClose()
    {
        ClearStage();
        OnClosedAchievementsPanel.Raise();
    }

    private void SetPanel()
    {
        ClearStage();
        shown = (Config.ConfigId, Config.CompletedDay);
        Frame.Title = Title;
        Hero.Source = Design.Icon;
        timer.Countdown = Config.CountdownData;
        DressTitle();
        SetIsPopupDisplayedBefore();
        Config.InGameNotification.ForgetAchievementsOf(Config.GameType);
        Fill();
        PlayBlocking(CreateRowAnimation);
    }

    private void DressTitle()
    {
        if (Design.TitleFontType is not { } look) return;
        Frame.FontWrapper.SetFontType(look);
        Frame.FontWrapper.SetWarp(Design.IsTitleHasWarp ? Design.TitleWarpAmount : 0);
    }

    /// <summary>Remembers the mission or button that the player taps while a claim is shown. Scrolling is no tap.</summary>
    private void KeepTap()
    {
        var pointer = Game.Input.Pointer;
        if (Vector2.Distance(pointer.Start, pointer.Position) > Scroll.DragDistance) return;
        contentBlocker.IsTouchable = false;
        var met = Game.Scenes.Pick(pointer.Position);
        contentBlocker.IsTouchable = true;
        if (met is PushButton { Costs: false } button) keptButton = button;
        else if (met != null && ClaimLater(met) is { } claim) keptClaims.Enqueue(claim);
    }

    /// <summary>Claims the missions that the player tapped while another claim was shown. Then presses the button that he tapped.</summary>
    private void ActOnKeptTaps()
    {
        while (!contentBlocker.IsActive && keptClaims.TryDequeue(out var claim)) claim();
        if (contentBlocker.IsActive) return;
        var button = keptButton;
        ForgetTaps();
        button?.Click();
    }

    private void ForgetTaps()
    {
        keptClaims.Clear();
        (keptButton, contentBlocker.Clicked) = (null, null);
    }

    private void ClearStage()
    {
        ForgetTaps();
        stage.KillTweens();
        foreach (var flier in stage.Children.ToArray()) flier.Destroy();
    }
}
