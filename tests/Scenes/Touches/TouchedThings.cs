namespace Lumora.Scenes;

/// <summary>A button that counts its clicks, and is smaller while it is pressed.</summary>
public sealed class TrialButton : Component, IClickable, IPressable
{
    [Stored] private Text _label = null!;
    private int _clicks;

    public void OnClick() => _label.Value = $"{++_clicks}";
    public void OnDown(InputPoint point) => Transform.SetLocalScaleXY(0.9f);
    public void OnUp(InputPoint point) => Transform.SetLocalScaleXY(1);
}

/// <summary>A list that follows the finger up and down, and goes back when the press is cancelled.</summary>
public sealed class TrialList : Component, IHoldable, ICancelable, IChildControlDetectable
{
    private float _start, _grip;

    public void OnDown(InputPoint point) => (_start, _grip) = (Transform.LocalPosition.Y, point.WorldPosition.Y);
    public void OnHold(InputPoint point) => Transform.SetLocalPositionY(_start + point.WorldPosition.Y - _grip);
    public void OnRelease(InputPoint point) { }
    public void OnCancel() => Transform.SetLocalPositionY(_start);
}

/// <summary>A slider that keeps its knob below the finger, even when that has left the bar.</summary>
public sealed class TrialSlider : Component, IHoldable
{
    [Stored] private Transform _knob = null!;
    [Stored] private float _reach;

    public void OnDown(InputPoint point) => OnHold(point);
    public void OnRelease(InputPoint point) { }

    public void OnHold(InputPoint point)
    {
        var place = CameraManager.GetWorldPosition(Object.Layer, point.Position).X - Transform.Position.X;
        _knob.SetLocalPositionX(place.Clamp(-_reach, _reach));
    }
}

/// <summary>A thing that grows under the mouse and turns with its wheel.</summary>
public sealed class TrialHoverTarget : Component, IHoverable, IScrollable
{
    public void OnHoverEnter(Vector2 position) => Transform.SetLocalScaleXY(1.2f);
    public void OnHoverOver(Vector2 position) { }
    public void OnHoverExit() => Transform.SetLocalScaleXY(1);
    public void OnScroll(Vector2 scrollDelta) => Transform.SetLocalRotationZ(Transform.LocalAngles.Z + scrollDelta.Y * 15);
}
