using Engine;

namespace Velmoran.UI;

/// <summary>The picture of one emoji, drawn by the machine's colour font. It is blank when the font does not know the emoji.</summary>
public sealed class EmojiTexture(string text, int size)
{
    public Texture? Texture { get; } = Font.DrawEmoji(text, size);
    public bool IsBlank => Texture == null;

    public static implicit operator Texture?(EmojiTexture? emoji) => emoji?.Texture;
}
