namespace Lumora.Heroine;

/// <summary>A button that filters the cards of looks. Of each row of buttons one is active.</summary>
public abstract class BaseSkinsFilterButton : NiceUiButton
{
    /// <summary>The type of the button that shows the looks of all other filters in its row.</summary>
    public const int All = -1;

    [Stored] private BaseUiAnimation _animation = null!;

    public abstract int Type { get; }

    public void SetActive(bool isActive, bool animated) => _animation.Switch(isActive, animated);
}

public sealed class AllSkinFilterButton : BaseSkinsFilterButton
{
    public override int Type => All;
}

public sealed class SkinFilterButton : BaseSkinsFilterButton
{
    [Stored] private SkinCategory _type;

    public override int Type => (int)_type;
}

public sealed class SuitFilterButton : BaseSkinsFilterButton
{
    [Stored] private SuitType _type;

    public override int Type => (int)_type;
}
