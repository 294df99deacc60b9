using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>A reward for a level of an event, in the events' colours.</summary>
public sealed class EventLevelUpRewardView : LevelUpRewardView
{
    protected override (Color32 color, Color32 outline) GetTextColor(LevelCurrencyReward reward) => TokenHelper.EventColor;
    protected override (Color32 color, Color32 outline) GetTextColor(LevelTokenReward reward) => TokenHelper.EventColor;
}
