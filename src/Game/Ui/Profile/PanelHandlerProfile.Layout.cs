using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Ui;

public sealed partial class PanelHandlerProfile
{
    private readonly Avatar AvatarPicture = new() { Position = new(0, -64), Size = new(280, 292) };
    private readonly TextField FullnameField = new()
    {
        Name = "NameField", MaxLength = ProfileLimits.LongestName, FontSize = 36,
        Style = TextStyle.Plain(PaletteColors.Night, isBold: true),
        Position = new(-22, -3), Size = new(380, 76),
    };

    protected override SceneObject CreatePanel()
    {
        // When the popup opens, the player can write his name at once.
        PanelPostOpenEvent = FullnameField.Focus;
        FullnameField.Done = SaveProfileData;
        FullnameField.Cancelled = HidePanel;
        return new PopupFrame
        {
            Title = LocalizationManager.ProfileTitle(), Closed = HidePanel, Position = new(0, -30), Size = new(550, 590),
            Content =
            {
                Children =
                {
                    new Text
                    {
                        Value = LocalizationManager.ProfileInfo(), Position = new(0, -248), Size = new(420, 44), FontSize = 28,
                        MaxLines = 1,
                        Style = TextStyle.Plain(PaletteColors.Night),
                    },
                    AvatarPicture,
                    Arrow("PreviousAvatar", "ArrowLeft", -202, PreviousAvatarSprite),
                    Arrow("NextAvatar", "ArrowRight", 202, NextAvatarSprite),
                    new Panel
                    {
                        Color = PanelColor.White, Position = new(0, 178), Size = new(476, 88), EdgeDepth = 6, HasShadow = false,
                        Children = { FullnameField, new Picture { Source = "Edit", Position = new(200, -3), Size = new(48) } },
                    },
                    new PushButton
                    {
                        Name = "Save", Text = LocalizationManager.ProfileSave(), Anchor = Place.Bottom, Position = new(0, 82),
                        Size = new(360, 108), Clicked = SaveProfileData,
                    },
                },
            },
        };
    }

    private static PushButton Arrow(string name, string icon, float x, Action clicked) =>
        new() { Name = name, Icon = icon, Color = ButtonColor.Blue, Position = new(x, -64), Size = new(84, 96), Clicked = clicked };
}
