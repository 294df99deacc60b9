using Engine;

namespace Velmoran.UI;

/// <summary>A tab with one look while it is open and another one while it is not.</summary>
public sealed class SwitchedTab : Tab
{
    [Stored] private SceneObject _activeLook = null!, _plainLook = null!;

    protected override void OnActivate(bool isForced) => Show(true);
    protected override void OnDeactivate(bool isForced) => Show(false);

    private void Show(bool isActive)
    {
        _activeLook.SetActive(isActive);
        _plainLook.SetActive(!isActive);
    }
}
