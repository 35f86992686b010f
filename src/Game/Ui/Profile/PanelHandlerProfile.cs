using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Wire;

namespace Bistro.Game.Ui;

/// <summary>The popup in which a guest chooses his name and face. Players with a Facebook login have theirs from there.</summary>
public sealed partial class PanelHandlerProfile : PanelHandler
{
    private const string UpdateCountKey = "PlayerProfileUpdateCount";

    public LocalizationManager LocalizationManager = null!;
    public StringVariable FullName = null!, Image = null!;
    public IntVariable PlayerAvatarPictureIndex = null!, LoginType = null!;
    public GameEvent AvatarSelectionCompleted = null!;

    private int currentIndex;

    public override void ShowPanel()
    {
        if (LoginType.Value == LoginTypes.SocialNetwork)
        {
            Invoke(AvatarSelectionCompleted.Raise, 0.2f);
            return;
        }
        if (FullName.Value == "") FullName.Value = $"Chef_{Game.Random.Next(1000, 9999)}";
        (FullnameField.Placeholder, FullnameField.Value) = (FullName.Value, "");
        UpdateAvatarPicture();
        base.ShowPanel();
    }

    public void NextAvatarSprite() => Browse(1);

    public void PreviousAvatarSprite() => Browse(-1);

    public void SaveProfileData()
    {
        // A player who only chooses a face keeps the name that the empty field shows.
        string name = FullnameField.Value == "" ? FullName.Value : FullnameField.Value;
        FullnameField.Value = PlayerNames.Visible(name.ReplaceEmojis("")).Trim();
        if (FullnameField.Value != "") Save(FullnameField.Value);
        HidePanel();
    }

    /// <summary>Selects the player's present face at the beginning, so that he can change his name and keep the face.</summary>
    protected override void Awake() => currentIndex = PlayerPictures.AvatarNumber(Image.Value);

    private void Save(string name)
    {
        FullName.Value = name;
        PlayerAvatarPictureIndex.Value = currentIndex;
        Image.Value = $"a:{currentIndex}";
        Game.Preferences.Set(UpdateCountKey, Game.Preferences.Get(UpdateCountKey, 0) + 1);
        Game.Preferences.Save();
        AvatarSelectionCompleted.Raise();
    }

    private void Browse(int step)
    {
        currentIndex = (currentIndex + step + PlayerPictures.AvatarCount) % PlayerPictures.AvatarCount;
        UpdateAvatarPicture();
        AvatarPicture.Bump(0.08f);
    }

    private void UpdateAvatarPicture() => AvatarPicture.Show($"a:{currentIndex}");
}
