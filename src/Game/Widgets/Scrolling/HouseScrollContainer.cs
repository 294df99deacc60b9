namespace Lumora;

/// <summary>Content that does not lie around its origin: the house stands on it.</summary>
public sealed class HouseScrollContainer : ScrollContainer
{
    [Stored] private Vector2 _offset;

    public override Vector2 ContainerOffset => _offset * Zoom;
}

/// <summary>The view of the house. All that differs lies in its <see cref="HouseScrollContainer"/>.</summary>
public sealed class HouseScrollView : ScrollView;
