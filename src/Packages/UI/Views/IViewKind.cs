namespace Velmoran.UI;

/// <summary>The names that a kind of view, such as popups, has in the log, and the name of the scene that holds its views.</summary>
/// <param name="Tag">Stands in brackets before messages about the registry.</param>
/// <param name="InTexts">The name of the kind inside a sentence.</param>
public readonly record struct ViewKind(string Name, string SceneName, string Tag, string InTexts);

public interface IViewKind
{
    static abstract ViewKind Kind { get; }
}
