namespace Lumora.Localization;

/// <summary>The value for one placeholder: {0} has the index 0.</summary>
public readonly record struct IndexedParameter(int Index, object? Parameter)
{
    public override string ToString() => $"Index: {Index} Parameter: {Parameter}";
}
