namespace Velmoran.UI;

/// <summary>Which sides of an image follow the size of the screen.</summary>
[Flags]
public enum ResizeType
{
    None = 0,
    Width = 1,
    Height = 2,
}
