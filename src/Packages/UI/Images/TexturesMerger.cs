using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>
/// Paints several sprites one over the other into a single picture, so that they fade as one. The target image wants a
/// material of its own that shows "_Texture", such as a copy of "Materials/MergedPicture".
/// </summary>
public sealed class TexturesMerger : Component
{
    /// <param name="position">The middle of the sprite, from (0, 0) at the lower left of the picture to (1, 1).</param>
    /// <param name="scale">The size of the sprite: at 1 it just fits into the picture.</param>
    public sealed class SpriteMergeable(Vector2 position, float scale, Sprite sprite)
    {
        public Vector2 Position = position;
        public float Scale = scale;
        public Sprite Sprite = sprite;
    }

    private static readonly int MergedTexture = Shader.PropertyId("_Texture");

    [Stored] private int _textureWidth = 256;
    [Stored] private int _textureHeight = 256;
    [Stored] private Image _targetImage = null!;

    private RenderTexture? _canvas;

    /// <summary>Paints the sprites in the order of the list. The picture of the last call is freed.</summary>
    public void Merge(List<SpriteMergeable> sprites)
    {
        var before = _canvas;
        _canvas = new(_textureWidth, _textureHeight);
        Graphics.Clear(_canvas, Color.Clear);
        Vector2 size = new(_textureWidth, _textureHeight);
        foreach (var stamp in sprites)
        {
            var fit = Math.Min(size.X / stamp.Sprite.Size.X, size.Y / stamp.Sprite.Size.Y);
            Graphics.Paint(_canvas, stamp.Sprite, stamp.Position * size, stamp.Sprite.Size * fit * stamp.Scale);
        }
        _targetImage.Material!.Properties.SetTexture(MergedTexture, _canvas);
        before?.Destroy();
    }

    protected override void OnDestroy() => _canvas?.Destroy();
}
