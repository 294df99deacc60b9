/*
 * Keeps three entries of the order strip in step with their sources. The missions entry follows
 * the badge's amount, the special order entry waits until its badge can be shown, and the Exit
 * slot's card depends on both the missions entry and the slot that Generator returns. InitMissions
 * and InitSpecialOrder check once at the start and then follow their events until the page closes.
 */
using Lumora.Meta;

namespace Lumora.Merge;

// The entries of the flows with missions.
public sealed partial class TasksMechanics
{
    private SpecialOrderTaskElement? _specialOrderTaskElement;
    /// <summary>Until it has shrunk away.</summary>
    private GoAwayTaskListElement? _goAwayElement;

    public MissionsTaskElement? MissionsTaskElement { get; private set; }

    private void InitMissions()
    {
        var badge = ItemNotificationManager.Missions;
        badge.ValueChanged += OnValueChanged;
        AtClose(() => badge.ValueChanged -= OnValueChanged);
        Follow(withAnimation: false);

        void OnValueChanged() => Follow(withAnimation: true);

        void Follow(bool withAnimation)
        {
            if (badge.Amount != 0)
                TryCreateMissionsTaskElement(withAnimation);
            else
                TryRemoveMissionsTaskElement();
            // Comes last, because the card depends on whether MissionsTaskElement is set.
            UpdateGoAwaySlot();
        }
    }

    private void TryCreateMissionsTaskElement(bool withAnimation)
    {
        if (MissionsTaskElement != null)
            return;
        InsertEntry(MissionsTaskElement = MergePool.Get<MissionsTaskElement>(MissionsTaskElement.PoolKey)!);
        MissionsTaskElement.Show(withAnimation);
    }

    private void TryRemoveMissionsTaskElement()
    {
        RemoveEntry(MissionsTaskElement);
        MissionsTaskElement = null;
    }

    private void InitSpecialOrder()
    {
        SpecialOrderDataManager.BadgeDownloaded += TryAdd;
        AtClose(() => SpecialOrderDataManager.BadgeDownloaded -= TryAdd);
        TryAdd();

        void TryAdd() => TryAddSpecialOrderButton().Forget();
    }

    private async Task TryAddSpecialOrderButton()
    {
        var opening = Game.WhileOpen;
        // The field is checked after the wait, since several calls may be waiting at once and the
        // first one back adds the entry.
        if (await SpecialOrderDataManager.ShowBadge() && !opening.IsCancellationRequested && _specialOrderTaskElement == null)
            InsertEntry(_specialOrderTaskElement = MergePool.Get<SpecialOrderTaskElement>(SpecialOrderTaskElement.PoolKey)!);
    }

    /// <summary>The Exit slot has its card for as long as a mission can be started.</summary>
    private void UpdateGoAwaySlot()
    {
        var slot = MissionsTaskElement != null ? Generator.GetGoAwaySlot() : null;
        // If the card shows slot A and the slot is now B, the card is sent away first. The field
        // stays set until it is gone, so B gets its card in the call that RemoveGoAwaySlot makes.
        // While a card is leaving, neither branch runs.
        if (_goAwayElement is { IsLeaving: false } card && card.SlotData != slot)
        {
            RemoveGoAwaySlot(card).Forget();
        }
        else if (_goAwayElement == null && slot is not null)
        {
            _goAwayElement = MergePool.Get<GoAwayTaskListElement>(GoAwayTaskListElement.PoolKey)!;
            _goAwayElement.Init(slot);
            InsertEntry(_goAwayElement);
            _goAwayElement.Show(withAnimation: Game.IsGameStarted, callback: null);
        }
    }

    private async Task RemoveGoAwaySlot(GoAwayTaskListElement card)
    {
        await DismissCard(card);
        // Not reached when the page closes during the shrinking, because DismissCard is then
        // cancelled.
        _goAwayElement = null;
        UpdateGoAwaySlot();
    }
}
