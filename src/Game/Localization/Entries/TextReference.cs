namespace Lumora.Localization;

/// <summary>A stored field whose value is the current text of an entry. The entry must belong to the registered <see cref="Asset"/>.</summary>
public sealed class TextReference
{
    [Stored] private Entry? _entry;

    public string? Value => _entry == null ? "" : _entry.Value;

    public static implicit operator string?(TextReference reference) => reference.Value;
}
