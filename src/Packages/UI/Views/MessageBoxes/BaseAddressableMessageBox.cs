namespace Velmoran.UI;

/// <summary>A message box that appears and disappears at once, unless it plays animations of its own.</summary>
public abstract class BaseAddressableMessageBox : BaseMessageBox, IAddressableView
{
    protected override void PlayAnimationOpen(View? previousView) => CompleteAnimationOpen();
    protected override void PlayAnimationClose(View? nextView) => CompleteAnimationClose();
}
