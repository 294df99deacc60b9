namespace Velmoran.UI;

/// <summary>In which words a kind of view speaks to the log, and the scene that holds its views.</summary>
/// <param name="Tag">Stands in brackets before what it says about its registry.</param>
/// <param name="InTexts">The kind inside a sentence.</param>
public readonly record struct ViewKind(string Name, string SceneName, string Tag, string InTexts);

public interface IViewKind
{
    static abstract ViewKind Kind { get; }
}
