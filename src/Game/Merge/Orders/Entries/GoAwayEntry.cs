using Lumora.Data;

namespace Lumora.Merge;

/// <summary>
/// Manages the order strip's card for an Exit slot, which sends the player away from the board. The card is there as long as a mission can be
/// started.
/// </summary>
public sealed class GoAwayEntry : StripEntry<GoAwayTaskListElement>
{
    protected override bool IsOn(MergeSettings settings) => ConstantsConfig.IsLinearFlow && settings.IsMissionsEnabled;
    protected override void Start() { }

    protected internal override void OnOrdersChanged(bool onInit)
    {
        if (!IsOn(Game.MergeSettings))
            return;
        var slot = Orders.MissionsTaskElement != null ? Game.TaskGenerationSystem.DataManager.GetGoAwaySlot() : null;
        if (View is { IsLeaving: false } card && card.SlotData != slot)
        {
            Leave(card).Forget();
        }
        else if (View == null && slot is not null)
        {
            card = MergePool.Get<GoAwayTaskListElement>(GoAwayTaskListElement.PoolKey)!;
            card.Init(slot);
            Come(card);
            card.Show(withAnimation: Game.IsGameStarted, callback: null);
        }
    }

    // The card of another slot waits until this one has shrunk away.
    private async Task Leave(GoAwayTaskListElement card)
    {
        await Orders.DismissCard(card);
        Forget();
        OnOrdersChanged(onInit: false);
    }
}
