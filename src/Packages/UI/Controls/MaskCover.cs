using Engine;

namespace Velmoran.UI;

/// <summary>Does nothing when it is touched, so that nothing behind it, and no list around it, hears of the touch.</summary>
public sealed class MaskCover : Component, IParentControlDetectionBlocker;
