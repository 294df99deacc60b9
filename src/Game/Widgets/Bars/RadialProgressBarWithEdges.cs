namespace Lumora;

/// <summary>A ring that fills, with a cap that turns along with its end.</summary>
public sealed class RadialProgressBarWithEdges : Component
{
    [Stored] private Image _image = null!;
    [Stored] private bool _fillClockwise;
    /// <summary>Turns about the ring's middle.</summary>
    [Stored] private Transform? _edgeEnd;

    public float Value
    {
        get;
        set
        {
            _image.FillAmount = field = value;
            if (_edgeEnd != null)
                _edgeEnd.LocalAngles = new(0, 0, value * (_fillClockwise ? -360 : 360));
        }
    }
}
