namespace Lumora.Heroine;

/// <summary>The parts of a look. Stands in saves by number, and by name in the keys and file names of their records.</summary>
public enum SkinCategory
{
    Hair = 0,
    EyeBrows = 1,
    /// <summary>Cosmetics.</summary>
    Lumora = 2,
    Nose = 3,
    Lips = 4,
    Suit = 5,
    SkinTone = 6,
}
