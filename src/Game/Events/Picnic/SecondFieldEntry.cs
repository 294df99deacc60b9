using Lumora.Merge;

namespace Lumora.Events;

/// <summary>The rewards of the event that has a board of its own. Once it is there it stays until the page closes, also beyond the event's end.</summary>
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
