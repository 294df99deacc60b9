using Lumora.Data;

namespace Lumora.Meta;

public sealed class LevelUpPopup : Popup<LevelUpPopup.LevelUpPopupParam>, IComingView
{
    public sealed class LevelUpPopupParam : ViewParam
    {
        public int Level { get; init; }
        /// <summary>Of the last level that was passed. It has been paid.</summary>
        public LevelReward? Reward { get; init; }
    }
}
