namespace Lumora.Localization;

/// <summary>A stored field that reads as the current text of an entry of the registered <see cref="Asset"/>.</summary>
public sealed class TextReference
{
    [Stored] private Entry? _entry;

    public string? Value => _entry == null ? "" : _entry.Value;

    public static implicit operator string?(TextReference reference) => reference.Value;
}
