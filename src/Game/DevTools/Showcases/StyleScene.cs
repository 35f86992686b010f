using Bistro.Engine;

namespace Bistro.Game.DevTools;

/// <summary>Shows all common parts of the interface side by side. Use it when you change a look that they share.</summary>
public sealed partial class StyleScene : Component;
