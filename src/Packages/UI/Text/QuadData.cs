using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>A picture that stands among the letters. All measures are in letter sizes.</summary>
public sealed class QuadData
{
    private const float PixelsPerUnit = 50;

    public string Name = "Quad";
    public Sprite? Sprite;
    /// <summary>Whether the picture takes the text's colour. Otherwise it keeps its own and follows only the text's alpha.</summary>
    public bool IsColored;
    public Vector2 Size = Vector2.One;
    public Vector3 Offset;
    public float Advance;

    public QuadData() { }

    /// <summary>Takes a picture that was made while the game runs. It is set a little lower, so that it stands on the line like a letter.</summary>
    public QuadData(Texture texture)
    {
        Sprite = Whole(texture);
        Offset = new(0, -texture.Width * 0.125f / PixelsPerUnit, 0);
    }

    public QuadData(Sprite? sprite, string name, Vector2 size, Vector3 offset) =>
        (Sprite, Name, Size, Offset) = (sprite, name, size, offset);

    public QuadData(EmojisData emojis, Texture? texture) =>
        (Name, Size, Offset, Sprite) = ("", emojis.Size, emojis.Offset, texture == null ? null : Whole(texture));

    public Texture? Texture => Sprite == null ? null : Sprite.Texture;
    public float Width => Size.X + Advance + Offset.X;
    public Vector3 TopLeftVert => new(Offset.X, Size.Y + Offset.Y, Offset.Z);
    public Vector3 TopRightVert => new(Size.X + Offset.X, Size.Y + Offset.Y, Offset.Z);

    private static Sprite Whole(Texture texture) => new(texture, PixelsPerUnit);
}
