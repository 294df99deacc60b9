namespace Velmoran.UI;

/// <summary>What of an image follows the screen.</summary>
[Flags]
public enum ResizeType
{
    None = 0,
    Width = 1,
    Height = 2,
}
