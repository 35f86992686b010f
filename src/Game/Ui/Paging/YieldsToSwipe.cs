using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>Belongs to a button that lies where players swipe: a drag that begins on it turns the page, and presses nothing.</summary>
public sealed class YieldsToSwipe : Component;
