using Bistro.Engine;

namespace Bistro.Game.DevTools;

/// <summary>Shows every common part of the interface, to look at them side by side: the place where shared looks are made.</summary>
public sealed partial class StyleScene : Component;
