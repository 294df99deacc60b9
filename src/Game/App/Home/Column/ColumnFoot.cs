namespace Lumora;

/// <summary>The lower edge of a button, with its time. In the lamp it lies on the lamp's own plate.</summary>
public sealed class ColumnFoot : Component
{
    private const float HeightInLamp = -1.55f, ScaleInLamp = 1.12f;

    [Stored] private SceneObject _plate = null!;

    private float _height;

    protected override void OnWake() => _height = Transform.LocalPosition.Y;

    public void SetInLamp(bool isInLamp)
    {
        _plate.SetActive(!isInLamp);
        Transform.SetLocalPositionY(isInLamp ? HeightInLamp : _height);
        Transform.SetLocalScaleXY(isInLamp ? ScaleInLamp : 1);
    }
}
