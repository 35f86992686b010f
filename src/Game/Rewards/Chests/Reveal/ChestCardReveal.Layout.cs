using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Rewards;

public sealed partial class ChestCardReveal
{
    private readonly CardPool cardPoolBase = new();
    private readonly Picture iconChestCardNumber = new()
    {
        Source = "cards/CardBack", Size = new(70, 96), Position = new(212, 300), Rotation = 10, IsActive = false,
    };
    private readonly Title textChestCardNumber = new() { Name = "CardsLeft", Size = new(80, 70), FontSize = 52 };
    private readonly SceneObject cardsBoom = new() { Name = "CardsBoom", Position = new(0, -536), Alpha = 0 };

    protected override void Layout()
    {
        iconChestCardNumber.Children.Add(textChestCardNumber);
        cardsBoom.Children.Add(
            new Picture { Source = RewardPictures.Of("cards_boom"), Size = new(76), Position = new(-200, 0) },
            new Title
            {
                Value = LocalizationManager.BoosterCardsBoomChestMore(BoomPercent),
                Size = new(400, 60), Position = new(42, 0), FontSize = 42,
            });
        Object.Children.Add(iconChestCardNumber, cardsBoom, cardPoolBase);
    }
}
