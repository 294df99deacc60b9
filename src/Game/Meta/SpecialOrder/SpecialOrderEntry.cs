/*
 * Puts the poster on the strip when ShowBadge allows it, which is tried at the start and again
 * when BadgeDownloaded is raised.
 */
using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>The poster of the missing cat on the order strip. It comes once the episode is downloaded.</summary>
public sealed class SpecialOrderEntry : StripEntry<SpecialOrderTaskElement>
{
    protected override bool IsOn(MergeSettings settings) => ConstantsConfig.IsLinearFlow && settings.IsSpecialOrderEnabled;

    protected override void Start()
    {
        SpecialOrderDataManager.BadgeDownloaded += OnBadgeDownloaded;
        AtClose(() => SpecialOrderDataManager.BadgeDownloaded -= OnBadgeDownloaded);
        // If the feature was already unlocked at Init, the event is never raised, so the poster
        // depends on this try.
        OnBadgeDownloaded();

        void OnBadgeDownloaded() => TryCome().Forget();
    }

    private async Task TryCome()
    {
        // Taken before the await, so that a close during the check is noticed. View is tested
        // after it, because two tries may overlap.
        var opening = Game.WhileOpen;
        if (!await SpecialOrderDataManager.ShowBadge() || opening.IsCancellationRequested || View != null)
            return;
        Come(MergePool.Get<SpecialOrderTaskElement>(SpecialOrderTaskElement.PoolKey)!);
    }
}
