using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Shop;
using Bistro.Game.Ui;

namespace Bistro.Game.LiveOps;

/// <summary>
/// What the popups of all games of missions share: they fetch the player's progress before they open, block taps while a claim
/// plays, and close when their day or their game is over. All hear the same claims, and only the open one answers.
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

    /// <summary>What the player has tapped while a claim was shown: other missions, each claimed in its turn, and after them a button.</summary>
    private readonly Queue<Action> keptClaims = new();
    private PushButton? keptButton;

    /// <summary>Holds what flies, and runs the timelines.</summary>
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

    /// <summary>Whether the player sees that he waits for the server.</summary>
    protected virtual bool ShowsCircle => false;

    /// <summary>False keeps the dot on the icon.</summary>
    protected virtual bool CountsAsSeen => Config.IsClaimedAllAchievements();

    /// <summary>Claimed prizes leave towards the top bar.</summary>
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

        // Closed before the reply came: its prize mustn't wait for the next login.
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

    /// <summary>Adds the popup's own parts below the header.</summary>
    protected abstract void CreateContent();

    protected abstract void Fill();

    protected abstract void CreateRowAnimation(Sequence show);

    /// <summary>The server has granted the claim of Config.ClaimedAchievementId. The player may have closed the popup meanwhile.</summary>
    protected virtual void ReportClaim()
    {
    }

    /// <summary>What a tap there claims that comes while another claim is shown.</summary>
    protected virtual Action? ClaimLater(SceneObject tapped) => tapped.Parent?.Get<AchievementRowObject>()?.ClaimLater();

    /// <summary>Shows that claim.</summary>
    protected abstract void OnAchievementClaim(Sequence show);

    /// <summary>No tap gets through until the timeline has ended.</summary>
    protected void PlayBlocking(Action<Sequence> compose, string sound = "")
    {
        SetContentBlocker(true);
        if (sound != "") stage.PlaySound(sound);
        var show = stage.NewSequence();
        compose(show);
        show.AppendCall(() => SetContentBlocker(false)).AppendCall(ActOnKeptTaps);
    }

    /// <summary>Stands the part on the paper, with its middle that far below the upper edge.</summary>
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
        (Frame.Title, Hero.Source, timer.Countdown) = (Title, Design.Icon, Config.CountdownData);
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

    /// <summary>A finger that tries to scroll meanwhile taps nothing.</summary>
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

    /// <summary>A claim blocks again, and what is behind it waits for its end.</summary>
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
