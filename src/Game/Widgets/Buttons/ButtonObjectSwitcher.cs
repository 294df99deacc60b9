namespace Lumora;

/// <summary>Shows one object while the button is pressed and another while it is not.</summary>
public sealed class ButtonObjectSwitcher : Component, IPressable
{
    [Stored] private SceneObject _normalSceneObject = null!;
    [Stored] private SceneObject _activeSceneObject = null!;

    public void SetNormal() => SetState(false);
    public void SetPressed() => SetState(true);

    public void SetState(bool isPressed)
    {
        _normalSceneObject.SetActive(!isPressed);
        _activeSceneObject.SetActive(isPressed);
    }

    public void OnDown(InputPoint point) => SetPressed();
    public void OnUp(InputPoint point) => SetNormal();

    protected override void OnWake() => SetNormal();
}
