using Lumora.Heroine;

namespace Lumora;

/// <summary>A counter that is 1 while one of the given categories holds a look that the player has not seen.</summary>
public sealed class SkinCategoryItemNotification(params SkinCategory[] categories) : BaseItemNotification
{
    protected override void Subscribe()
    {
        SkinDataManager.DataChanged += category =>
        {
            if (categories.Contains(category))
                Recalculate();
        };
        LevelManager.LevelChanged += Recalculate;
    }

    protected override void Recalculate() => Amount = categories.Any(SkinDataManager.HasNew) ? 1 : 0;
}
