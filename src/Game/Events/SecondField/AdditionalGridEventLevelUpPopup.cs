namespace Lumora.Events;

/// <summary>A new level of the event, with what it has paid.</summary>
public sealed class AdditionalGridEventLevelUpPopup : Popup, IComingView
{
    public sealed class LevelUpPopupParam : ViewParam
    {
        /// <summary>The one reached.</summary>
        public int Level { get; init; }
        /// <summary>Of both tracks, when she has the ticket.</summary>
        public List<EventCurrencyReward> Currencies { get; init; } = [];
        public List<EventTokenReward> Tokens { get; init; } = [];
    }
}
