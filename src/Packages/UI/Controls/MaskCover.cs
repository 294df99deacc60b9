using Engine;

namespace Velmoran.UI;

/// <summary>Takes a touch and does nothing, so that neither what lies behind it nor a list around it hears of the touch.</summary>
public sealed class MaskCover : Component, IParentControlDetectionBlocker;
