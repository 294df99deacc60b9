namespace Lumora.Localization;

/// <summary>The value for one placeholder of a text. The index 0 stands for {0}.</summary>
public readonly record struct IndexedParameter(int Index, object? Parameter)
{
    public override string ToString() => $"Index: {Index} Parameter: {Parameter}";
}
