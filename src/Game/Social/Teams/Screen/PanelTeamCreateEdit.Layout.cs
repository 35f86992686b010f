using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Social;

public sealed partial class PanelTeamCreateEdit
{
    private readonly TextInput nameBox = new("NameInput") { Position = new(0, -166), Size = new(510, 76) };
    private readonly TextInput descriptionBox = new("DescriptionInput") { Position = new(0, -10), Size = new(510, 128) };
    private readonly Text TextTeamAvailability = Choice(), TextRequiredStars = Choice();
    private readonly PushButton ButtonCreateEdit = new() { Position = new(0, 400), Size = new(380, 112), ClickSound = "" };

    public TeamBadge Preview { get; } = new() { Size = new(220) };

    private TextField TextTeamName => nameBox.Field;
    private TextField TextTeamDescription => descriptionBox.Field;

    protected override void Layout()
    {
        SetUpInputs();
        (ButtonCreateEdit.Name, ButtonCreateEdit.Clicked) =
            isEditing ? ("SaveTeam", (Action)OnButtonClickedTeamEdit) : ("CreateTeam", OnButtonClickedTeamCreate);
        ButtonCreateEdit.Costs = !isEditing;
        Object.Children.Add(new PopupFrame
        {
            // The form for editing covers the whole popup of the team, with its cross.
            Size = isEditing ? new(600, 1070) : new(590, 1010), Position = new(0, isEditing ? 30 : 110), IsTouchable = true,
            Title = isEditing ? LocalizationManager.TeamEdit() : "",
            Closed = isEditing ? screen.OnButtonClickedHideTeamInfoEditPopup : null,
            Content =
            {
                Children =
                {
                    new Picture { Source = "Glow", Tint = PaletteColors.Gold, Position = new(0, -366), Size = new(420, 280) },
                    BadgeButton(),
                    Label(LocalizationManager.TeamName(), -228, 510), nameBox,
                    Label(LocalizationManager.TeamDescription(), -98, 510), descriptionBox,
                    Label(LocalizationManager.TeamType(), 134, 180),
                    Stepper("Type", 134, TextTeamAvailability,
                        OnButtonClickedTeamChangeAvailability, OnButtonClickedTeamChangeAvailability),
                    Label(LocalizationManager.TeamRequiredStars(), 250, 180),
                    Stepper("Stars", 250, TextRequiredStars, OnButtonClickedDecreaseStars, OnButtonClickedIncreaseStars),
                    ButtonCreateEdit,
                },
            },
        });
    }

    private void SetUpInputs()
    {
        (TextTeamName.MaxLength, TextTeamDescription.MaxLength) = (NameCharacterLimit, DescriptionCharacterLimit);
        TextTeamName.Changed = TextTeamDescription.Changed = CheckWhileTyping;
        TextTeamName.Done = CheckShouldDisplayTeamNameLengthWarning;
        TextTeamDescription.IsMultiline = true;
        if (isEditing) TextTeamDescription.Cancelled = CloseUnlessChanged;
        // A team keeps its name.
        nameBox.IsInteractable = TextTeamName.IsTouchable = !isEditing;
        nameBox.Alpha = isEditing ? 0.55f : 1;
    }

    private FlatButton BadgeButton() => new()
    {
        Name = "ChooseBadge", Position = new(0, -366), Size = new(220), Clicked = screen.ShowBadgePopup,
        Children =
        {
            Preview,
            new PushButton
            {
                Icon = "Edit", Color = ButtonColor.Blue, Position = new(104, 66), Size = new(76), Clicked = screen.ShowBadgePopup,
            },
        },
    };

    private static Text Choice() => new()
    {
        Position = new(0, -2), Size = new(140, 50), FontSize = 30, MaxLines = 1, Style = PanelColor.Night.TextStyle,
    };

    private static Text Label(string words, float y, float width) => new()
    {
        Value = words, Pivot = Place.Left, Align = Place.Left, Position = new(-250, y), Size = new(width, 72),
        FontSize = 26, Style = RowLook.Ink,
    };

    private static Panel Stepper(string name, float y, Text value, Action less, Action more) => new()
    {
        Color = PanelColor.Night, Position = new(100, y), Size = new(280, 68), EdgeDepth = 4, HasShadow = false,
        Children =
        {
            value,
            new PushButton
            {
                Name = $"{name}Less", Icon = "ArrowLeft", Color = ButtonColor.Blue, Position = new(-118, 0), Size = new(76, 80),
                Clicked = less,
            },
            new PushButton
            {
                Name = $"{name}More", Icon = "ArrowRight", Color = ButtonColor.Blue, Position = new(118, 0), Size = new(76, 80),
                Clicked = more,
            },
        },
    };
}
