using Lumora.Merge;

namespace Lumora.Events;

/// <summary>The way to the event's board while the event runs, and from there always the way back.</summary>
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
