using Lumora.Merge;

namespace Lumora.Events;

/// <summary>
/// Puts the button that leads to the event's board on the order strip while the event runs. On the event's own board the button leads back, and is
/// always there.
/// </summary>
public sealed class SwitchFieldEntry : StripEntry<SwitchFieldTaskElement>
{
    private static bool IsEventField => BasePage.TopPage is EventMergePage;

    protected override bool IsOn(MergeSettings settings) => IsEventField || AdditionalGridEventDataManager.IsEventRunning;

    protected override void Start()
    {
        var entry = MergePool.Get<SwitchFieldTaskElement>(SwitchFieldTaskElement.PoolKey)!;
        entry.Init(IsEventField);
        Come(entry);
        if (IsEventField)
            return;
        AdditionalGridEventDataManager.EventFinished += OnEventFinished;
        AtClose(() => AdditionalGridEventDataManager.EventFinished -= OnEventFinished);

        void OnEventFinished(bool _) => Go();
    }
}
