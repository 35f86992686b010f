using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>Lets swipes that begin on this button turn the page. The button isn't pressed then.</summary>
public sealed class YieldsToSwipe : Component;
