namespace Lumora;

/// <summary>A ring that fills, with a round cap that moves with the end of the fill.</summary>
public sealed class RadialProgressBarWithEdges : Component
{
    [Stored] private Image _image = null!;
    [Stored] private bool _fillClockwise;
    /// <summary>The object that holds the cap. It turns around the middle of the ring.</summary>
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
