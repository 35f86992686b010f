using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Social;

/// <summary>
/// The form for a team: a page to found one, or a popup in which its leader changes it. The player's choices are written into
/// TeamConfig.Team, from which the request is made.
/// </summary>
public sealed partial class PanelTeamCreateEdit(PanelHandlerTeam screen, bool isEditing) : Component
{
    public const int NameCharacterLimit = TeamLimits.LongestName, DescriptionCharacterLimit = TeamLimits.LongestDescription;
    private const int StarStep = 50;

    public LocalizationManager LocalizationManager = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public TeamConfig TeamConfig = null!;
    public TeamAudioManager TeamAudioManager = null!;
    public LongVariable PlayerCoin = null!;
    public GameEvent RequestTeamCreate = null!, RequestTeamEdit = null!;

    [Asset("PlayerStar")]
    public IntVariable PlayerStars = null!;

    private int currentRequiredStars;
    private bool currentAvailability, createButtonAvailability, isEditSent;
    private string currentTeamId = "";

    /// <summary>
    /// The values of the team before the player has changed them. They return if he leaves the form or the server refuses.
    /// </summary>
    private (Team Team, string Description, int Badge, bool IsOpen, int RequiredStars)? beforeEdit;

    private int LettersOfName => TextTeamName.Value.Count(letter => !char.IsWhiteSpace(letter));
    private NotificationController? Toasts => NotificationControllerLocator.ObjectHeld;

    public void SetPanelTeamId(string teamId) => currentTeamId = teamId;

    public void FillPanels(string teamId)
    {
        SetPanelTeamId(teamId);
        FillPanels();
    }

    public void FillPanels()
    {
        var team = TeamConfig.Team;
        TextTeamName.Value = team.Name;
        TextTeamDescription.Value = team.Description;
        Preview.Badge = team.Badge;
        (currentAvailability, currentRequiredStars) = (team.IsOpen, team.RequiredStars);
        ButtonCreateEdit.Text =
            isEditing ? LocalizationManager.TeamSave() : $"<sprite name=\"Rewards_coin\"> {TeamConfig.TeamCreationPrice.ToKMB()}";
        isEditSent = false;
        ShowChoices();
        CheckCreateButtonEnability();
        // The player can write at once. Without a caret, his first space would press "Save".
        (isEditing ? TextTeamDescription : TextTeamName).Focus();
    }

    public void SelectBadge(int index) => RecordToWrite().Badge = Preview.Badge = index;

    public void CheckCreateButtonEnability()
    {
        CheckWhileTyping();
        TextTeamName.Value = TextTeamName.Value.Trim();
    }

    public void CheckShouldDisplayTeamNameLengthWarning()
    {
        if (LettersOfName == 0) Toasts?.DisplayNotificationNameYourTeam();
        else if (LettersOfName < TeamLimits.ShortestName) Toasts?.DisplayNotificationSearchTooShort();
    }

    public void OnButtonClickedTeamCreate()
    {
        CheckCreateButtonEnability();
        if (!createButtonAvailability)
        {
            Toasts?.DisplayNotificationNameYourTeam();
            return;
        }
        TeamAudioManager.PlayButtonSfx();
        WriteChoices();
        RequestTeamCreate.Raise();
    }

    public void OnButtonClickedTeamEdit()
    {
        TeamAudioManager.PlayButtonSfx();
        screen.OnButtonClickedHideTeamInfoEditPopup();
        if (TeamConfig.Team.Id != currentTeamId) return;
        isEditSent = true;
        WriteChoices();
        RequestTeamEdit.Raise();
    }

    public void OnButtonClickedTeamChangeAvailability()
    {
        currentAvailability = !currentAvailability;
        ShowChoices();
    }

    public void OnButtonClickedDecreaseStars()
    {
        currentRequiredStars = Math.Max(0, currentRequiredStars - StarStep);
        ShowChoices();
    }

    public void OnButtonClickedIncreaseStars()
    {
        if (currentRequiredStars + StarStep > PlayerStars.Value) Toasts?.DisplayNotificationTeamStarsCantExceedPlayerStars();
        else currentRequiredStars += StarStep;
        ShowChoices();
    }

    [Hears("ResponseTeamEdit", Always = true)]
    public void ObserveResponseTeamEdit()
    {
        UndoEdit();
        if (isEditing) screen.ObserveTeamChanged();
    }

    protected override void OnDisable()
    {
        if (!isEditSent) UndoEdit();
        // Who looks at the other teams before he founds his own finds the form as he has left it.
        if (!isEditing && !TeamConfig.IsInTeam) WriteChoices();
    }

    /// <summary>Closes the form at Escape. If the player has written something, the first Escape only takes the caret from it.</summary>
    private void CloseUnlessChanged()
    {
        if (TextTeamDescription.Value == TeamConfig.Team.Description) screen.OnButtonClickedHideTeamInfoEditPopup();
    }

    /// <summary>Removes emojis and invisible letters, and updates the button. Blanks stay, as another word may follow.</summary>
    private void CheckWhileTyping()
    {
        TextTeamName.Value = PlayerNames.Visible(TextTeamName.Value.ReplaceEmojis(""));
        TextTeamDescription.Value = TextTeamDescription.Value.ReplaceEmojis("");
        createButtonAvailability = LettersOfName >= TeamLimits.ShortestName && PlayerCoin.Value >= TeamConfig.TeamCreationPrice;
        ButtonCreateEdit.Color = createButtonAvailability || isEditing ? ButtonColor.Green : ButtonColor.Grey;
    }

    private Team RecordToWrite()
    {
        var team = TeamConfig.Team;
        if (isEditing && beforeEdit?.Team != team) beforeEdit = (team, team.Description, team.Badge, team.IsOpen, team.RequiredStars);
        return team;
    }

    private void UndoEdit()
    {
        if (beforeEdit is not { Team: var team } before) return;
        (_, team.Description, team.Badge, team.IsOpen, team.RequiredStars) = before;
        beforeEdit = null;
    }

    private void WriteChoices()
    {
        var team = RecordToWrite();
        if (!isEditing) team.Name = TextTeamName.Value;
        (team.Description, team.Badge) = (TextTeamDescription.Value, Preview.Badge);
        (team.IsOpen, team.RequiredStars) = (currentAvailability, currentRequiredStars);
    }

    private void ShowChoices()
    {
        TextTeamAvailability.Value = currentAvailability ? LocalizationManager.TeamOpen() : LocalizationManager.TeamClosed();
        TextRequiredStars.Value = $"{currentRequiredStars}";
    }
}
