using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

/// <summary>Celebrates a joker: the jester jumps out of his card. The popup closes by itself.</summary>
public sealed class PanelHandlerCardCollectionJokerWon : CardPopup
{
    private const float JumpsAt = 1.2f, ShowSeconds = 4.3f;

    public AudioClip JokerCardSFX = null!;

    private readonly Skeleton jester = new("JokerWon") { Name = "Jester", Size = new(640, 960) };
    private readonly Skeleton halo = new("Halo") { Size = new(900), Skin = "Yellow", Animation = "Loop" };
    private readonly Particles confetti = Confetti.New();

    protected internal override bool IsBackButtonFunctional => false;
    protected override byte BackgroundImageMaxAlphaValue => Dark;

    public override void ShowPanel()
    {
        if (!AreCardsEnabled || IsShown) return;
        base.ShowPanel();
        jester.Animation = "In";
        halo.Scale = Vector2.Zero;
        confetti.IsActive = false;
        NewSequence().Insert(JumpsAt, halo.ScaleTo(1, 0.4f).Ease(Ease.OutBack)).Call(JumpsAt, Celebrate);
        HideWithDelay(ShowSeconds);
    }

    protected override SceneObject CreatePanel()
    {
        jester.OnBones["title"] = new Title { Value = LocalizationManager.JokerWon(), Size = new(580, 110), FontSize = 84, Arch = 24 };
        jester.OnBones["info"] = new Text
        {
            Value = LocalizationManager.JokerWonInfo(), Size = new(540, 110), FontSize = 36, Style = PanelColor.Night.TextStyle,
        };
        return new SceneObject { Size = jester.Size, Children = { halo, jester, confetti } };
    }

    private void Celebrate()
    {
        confetti.IsActive = true;
        AudioSourceHolder.PlaySFX(JokerCardSFX);
    }
}
