using Bistro.Engine;

namespace Bistro.Game.DevTools;

/// Shows every common part of the interface, to look at them side by side: the place where shared looks are made.
public sealed partial class StyleScene : Component;
