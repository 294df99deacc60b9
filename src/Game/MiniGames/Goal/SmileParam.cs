namespace Lumora.MiniGames;

/// <summary>A face, and from which fill of the bar it shows.</summary>
public sealed class SmileParam
{
    [Stored] private float _value;
    [Stored] private Sprite _smile = null!;

    public float Value => _value;
    public Sprite Smile => _smile;
}
