namespace Lumora.Localization;

/// <summary>The kind of value by which an <see cref="Entry"/> is chosen from its group.</summary>
public enum Filter
{
    None = 0,
    Integer = 1,
    String = 2,
    Enum = 3,
}
