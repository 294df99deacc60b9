namespace Lumora;

/// <summary>Centres a text together with the image that follows it, however long the text is.</summary>
public sealed class CentredPair : Component
{
    /// <summary>The text, which must be aligned to the right of its box.</summary>
    [Stored] private Text _words = null!;
    [Stored] private Image _image = null!;
    [Stored] private float _gap = 0.4f;

    protected override void OnEnable()
    {
        _words.ValueChanged += Centre;
        Centre(_words.Value);
    }

    protected override void OnDisable() => _words.ValueChanged -= Centre;

    private void Centre(string words)
    {
        var (wordsWidth, imageWidth) = (_words.TextSize.X, _image.Size.X * _image.Transform.LocalScale.X);
        var right = (wordsWidth + _gap + imageWidth) / 2;
        _words.Transform.SetLocalPositionX(wordsWidth - right - _words.Boundary.X / 2);
        _image.Transform.SetLocalPositionX(right - imageWidth / 2);
    }
}
