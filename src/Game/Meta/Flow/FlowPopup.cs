using Lumora.Data;
using Lumora.Shop;

namespace Lumora.Meta;

/// <summary>Tells the player how to get what is missing.</summary>
public sealed class FlowPopup : Popup<FlowPopup.Param>, IComingView
{
    public new sealed class Param : PurchaseViewParam
    {
        public FlowPopupConfig.FlowType FlowType { get; set; }
        /// <summary>How much is missing, or 0.</summary>
        public int CurrencyLack { get; set; }
    }

    /// <summary>Bucks are offered for sale too.</summary>
    public bool ShowSlots => ViewParam.FlowType == FlowPopupConfig.FlowType.Bucks && FeaturesUnlockDataManager.IsFeatureUnlocked(FeatureNames.FlowPopupInApps);
}
