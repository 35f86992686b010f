using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>
/// The base of all list rows that show a player: a plate with his face and his name. A tap on the face opens his profile. Each class adds
/// the rest to the plate in Layout.
/// </summary>
public abstract class PlayerRow : Component, ICell
{
    public PlayerProfileData PlayerProfileData = null!;
    public StringVariable VisitPlayerId = null!;
    public GameEvent MapLocationClickedOldMetaVisiting = null!;

    private readonly Avatar face = new() { Size = new(80, 84) };

    protected PlayerRow()
    {
        Object.Size = RowLook.Size;
        FaceButton = new()
        {
            Name = "Face", Anchor = Place.Left, Position = new(54, -3), Size = new(92), Clicked = OnButtonClickedProfilePicture,
            Children = { face },
        };
        Plate.Children.Add(FaceButton, NameText);
    }

    public string CurrentPlayerID { get; private set; } = "";

    protected Panel Plate { get; } = RowLook.NewPlate();
    protected Button FaceButton { get; }

    /// <summary>The player's name, in the upper half of the row. Names are shown exactly as they were typed.</summary>
    protected Text NameText { get; } = RowLook.NewName(new Vector2(108, -22), width: 250);

    protected virtual bool HasProfile => CurrentPlayerID != "";

    private string CurrentPlayerImage { get; set; } = "";

    public void OnButtonClickedProfilePicture()
    {
        if (HasProfile) PlayerProfileData.Inspect(CurrentPlayerID, CurrentPlayerImage, NameText.Value);
    }

    public virtual void OnButtonClickVisitPlayerMeta()
    {
        VisitPlayerId.Value = CurrentPlayerID;
        MapLocationClickedOldMetaVisiting.Raise();
    }

    protected override void Layout() => Object.Children.Add(Plate);

    protected void ShowPlayer(string? id, string? name, string? image)
    {
        CurrentPlayerID = id ?? "";
        NameText.Value = name ?? "";
        CurrentPlayerImage = image ?? "";
        face.Show(image);
    }
}
