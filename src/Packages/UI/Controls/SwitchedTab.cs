using Engine;

namespace Velmoran.UI;

/// <summary>A tab with two looks.</summary>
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
