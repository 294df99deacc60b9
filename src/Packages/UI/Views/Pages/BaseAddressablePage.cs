namespace Velmoran.UI;

/// <summary>A page that appears and disappears at once, unless it plays animations of its own.</summary>
public abstract class BaseAddressablePage : BasePage, IAddressableView
{
    protected override void PlayAnimationOpen(View? previousView) => CompleteAnimationOpen();
    protected override void PlayAnimationClose(View? nextView) => CompleteAnimationClose();
}
