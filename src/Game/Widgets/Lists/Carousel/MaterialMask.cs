namespace Lumora;

/// <summary>Fades elements that do not lie in a list of their own, such as the dots below a carousel.</summary>
public sealed class MaterialMask : Element
{
    /// <summary>How far from the middle an element has faded away.</summary>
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
