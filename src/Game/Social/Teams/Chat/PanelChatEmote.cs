/*
 * Plays one of a few reactions on an animated dumpling, with an optional lock in its corner. The
 * id is stored first and then looked up in EmoteMap, whose value is both the trigger to set and
 * the name of the animator state it starts.
 */
using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Social;

/// <summary>An emote of the chat: a dumpling that shows a feeling. It is as large as its object.</summary>
public sealed class PanelChatEmote : Component
{
    /// <summary>
    /// Ids 5 to 8 share one reaction, so NewController needs Distinct to avoid adding the same
    /// state four times.
    /// </summary>
    private static readonly Dictionary<string, string> EmoteMap = new()
    {
        ["1"] = "Cry", ["2"] = "Kiss", ["3"] = "Laugh", ["4"] = "Smile",
        ["5"] = "Thanks", ["6"] = "Thanks", ["7"] = "Thanks", ["8"] = "Thanks",
    };

    private readonly Skeleton graphic = new("Dumpling") { RelativeSize = Vector2.One };
    private readonly Animator animator = new() { Controller = NewController() };
    private readonly Picture ImageLock = new()
    {
        Name = "Lock", Source = "Lock", Anchor = Place.BottomRight, Position = new(-22), Size = new(52), IsActive = false,
    };
    /// <summary>
    /// Kept so that OnEnable can trigger the same emote again without being given the id.
    /// </summary>
    private string emoteId = "";

    public void InitializeEmotePanel(string id)
    {
        emoteId = id;
        RefreshEmote();
    }

    public void RefreshEmote()
    {
        animator.Rebind();
        TriggerAnimator();
    }

    /// <summary>Plays the emote. If this version doesn't know it, the dumpling only looks at the player.</summary>
    public void TriggerAnimator()
    {
        animator.SetBool("IsChat", true);
        if (EmoteMap.TryGetValue(emoteId, out string? trigger)) animator.SetTrigger(trigger);
    }

    public void ToggleImageLock(bool isLocked) => ImageLock.IsActive = graphic.IsGray = isLocked;

    protected override void Layout()
    {
        graphic.Components.Add(animator);
        Object.Children.Add(graphic, ImageLock);
    }

    protected override void OnEnable() => TriggerAnimator();

    private static AnimatorController NewController()
    {
        AnimatorController controller = [new("Idle")];
        // On must equal the string that TriggerAnimator sets, so both are taken from EmoteMap.
        foreach (string reaction in EmoteMap.Values.Distinct()) controller.Add(new(reaction) { On = reaction, Mix = 0 });
        return controller;
    }
}
