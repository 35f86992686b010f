using Bistro.Engine;
using Bistro.GameServer;
using Bistro.GameServer.Cards;
using Bistro.GameServer.Opponents;
using Bistro.GameServer.Social;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.Cards;

/// <summary>Starts the whole game at its slot machine, for tests of the card screens.</summary>
internal sealed class CardGame : ClientGame
{
    public CardGame(int level = 4, int days = 0) : base(new Scenario { Level = level, Days = days }) => StartInMainScene();

    /// <summary>All texts that the topmost popup shows.</summary>
    public List<string> Words => [.. Top!.Object.Words()];

    public static string MakeFriend(Turn turn)
    {
        string id = Rivals.DrawNear(turn).Id;
        Friendships.Befriend(turn, id);
        return id;
    }

    public static void Give(Turn turn, params int[] cards)
    {
        foreach (int card in cards) CardCollections.Give(turn, card);
    }

    public static int[] AllButLast(int deck, int size = 9) => [.. Enumerable.Range(deck * 100 + 1, size - 1)];

    public void Give(params int[] cards) => Server.Act(turn => Give(turn, cards));

    public int CopiesOf(string card) => Server.Act(turn => CardCollections.CopiesOf(turn, CardId.Parse(card)));

    public void OpenCollection()
    {
        Tap("Button_CardCollection");
        Advance(0.8);
    }

    /// <summary>Taps these buttons of the topmost popup, one after the other, and waits after each until its effects are over.</summary>
    public void Choose(params string[] names)
    {
        foreach (string name in names)
        {
            Tap(InTop(name));
            Advance(0.7);
        }
    }

    public SceneObject InTop(string name) => Top!.Object.Find(name) ?? throw new InvalidOperationException($"No {name} in {Top}");

    /// <summary>Taps the middle of the screen, as players do to open a chest, until the condition holds.</summary>
    public void TapUntil(Func<bool> isDone)
    {
        for (int i = 0; i < 60 && !isDone(); i++)
        {
            Tap(GameHost.CanvasSize / 2);
            Advance(0.5);
        }
        Assert.True(isDone());
    }

    /// <summary>Checks that the celebration shows this deck, and collects the prize, which ends the celebration.</summary>
    public void CollectPrizeOf(string deckKey)
    {
        Advance(1.5);
        Assert.Equal(Asset<Bistro.Game.Localization.LocalizationManager>("LocalizationManager").DeckNames($"Deck_{deckKey}"),
            ((Text)InTop("DeckName")).Value);
        Tap("CollectDeckPrize");
        Advance(3.5);
    }
}
