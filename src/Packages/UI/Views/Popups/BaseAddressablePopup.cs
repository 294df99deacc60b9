namespace Velmoran.UI;

/// <summary>A popup that plays its own animations and says when they have ended.</summary>
public abstract class BaseAddressablePopup : BasePopup, IAddressableView;
