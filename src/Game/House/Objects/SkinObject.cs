namespace Lumora.House;

/// <summary>One variant of an object in a room: a style of a piece of furniture, or a step of a cleaning.</summary>
public sealed class SkinObject
{
    public SceneObject SceneObject = null!;
    /// <summary>The variant's picture. Null for the step of a cleaning after which nothing is left.</summary>
    public SpriteRenderer? SpriteRenderer;

    [Stored] private SpriteRenderer[] _additionalSpriteRenderers = [];

    /// <summary>The picture on the variant's card: its own drawing, unless another one is named.</summary>
    [field: Stored]
    public Sprite? Icon { get => field ?? SpriteRenderer?.Sprite; private set; }
    public SpriteRenderer[] AdditionalSpriteRenderers => _additionalSpriteRenderers;

    public void SetActive(bool value) => SceneObject.SetActive(value);
}
