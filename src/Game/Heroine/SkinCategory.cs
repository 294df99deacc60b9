namespace Lumora.Heroine;

/// <summary>A part of a look. Saves hold its number, and the keys and file names of their records hold its name.</summary>
public enum SkinCategory
{
    Hair = 0,
    EyeBrows = 1,
    /// <summary>Nola's make-up.</summary>
    Lumora = 2,
    Nose = 3,
    Lips = 4,
    Suit = 5,
    SkinTone = 6,
}
