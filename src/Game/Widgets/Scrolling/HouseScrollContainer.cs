namespace Lumora;

/// <summary>The container that holds the house. Its content is not centred on its origin.</summary>
public sealed class HouseScrollContainer : ScrollContainer
{
    [Stored] private Vector2 _offset;

    public override Vector2 ContainerOffset => _offset * Zoom;
}

/// <summary>The scroll view of the house. What is special about it is in its <see cref="HouseScrollContainer"/>.</summary>
public sealed class HouseScrollView : ScrollView;
