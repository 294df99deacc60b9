using Lumora.Merge;

namespace Lumora.Events;

/// <summary>
/// Puts the event's list of rewards on the order strip. The entry then stays until the page closes, even if the event ends before that.
/// </summary>
public sealed class SecondFieldEntry : StripEntry<AdditionalGridEventTaskElement>
{
    protected override bool IsOn(MergeSettings settings) => settings.IsAdditionalFieldEnabled && AdditionalGridEventDataManager.IsEventRunning;

    protected override void Start()
    {
        AdditionalGridEventDataManager.EventFinished += OnEventFinished;
        AtClose(() => AdditionalGridEventDataManager.EventFinished -= OnEventFinished);
        ComeWhenLoaded(AdditionalGridEventTaskElement.PoolKey + Game.GameId).Forget();

        void OnEventFinished(bool _)
        {
            if (IsLoading)
                Go();
        }
    }
}
