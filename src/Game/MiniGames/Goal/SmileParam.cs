namespace Lumora.MiniGames;

/// <summary>A face of the progress bar, and the fill from which it is shown.</summary>
public sealed class SmileParam
{
    [Stored] private float _value;
    [Stored] private Sprite _smile = null!;

    public float Value => _value;
    public Sprite Smile => _smile;
}
