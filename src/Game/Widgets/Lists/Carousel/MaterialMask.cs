namespace Lumora;

/// <summary>Fades elements that are not items of a list, such as the dots below a carousel.</summary>
public sealed class MaterialMask : Element
{
    /// <summary>The distance from the middle at which an element has faded completely.</summary>
    [Stored] private float _maskDistance = 0.5f;
    [Stored] private List<Element> _elements = [];

    public void AddItem(Element item) => _elements.Add(item);
    public void RemoveItem(Element item) => _elements.Remove(item);

    protected override void OnLateUpdate()
    {
        foreach (var element in _elements)
            element.FadeAround(this, _maskDistance);
    }
}
