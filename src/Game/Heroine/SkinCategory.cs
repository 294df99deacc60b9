namespace Lumora.Heroine;

/// <summary>
/// The kinds of parts of a look, such as hair or lips. Saves hold their numbers, and the keys and file names of their records hold their names.
/// </summary>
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
