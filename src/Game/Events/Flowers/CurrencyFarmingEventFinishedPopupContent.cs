/*
 * Marks the result as seen when the finish popup has opened completely.
 */
namespace Lumora.Events;

public sealed class CurrencyFarmingEventFinishedPopupContent : BaseEventFinishedPopupContent
{
    public override void OnOpenComplete()
    {
        CurrencyFarmingEventDataManager.OnFinishScreenSeen();
        base.OnOpenComplete();
    }
}
