using Lumora.Localization;

namespace Lumora.Online;

/// <summary>The screen that a desktop shows in place of an ad. Nola gives a tip, and a line of text explains why there is no ad.</summary>
public class AdScreen : SdkScreen
{
    private static readonly string[] TipKeys =
        ["AdStandIn/TipBoxes", "AdStandIn/TipEnergy", "AdStandIn/TipGenerators", "AdStandIn/TipOrders", "AdStandIn/TipSelling", "AdStandIn/TipWebs"];

    private static int _shownTips;

    [Stored] private Text _tip = null!;

    public static string AddressOf(AdKind kind) => $"Pellkit/Screens/{kind}";

    protected override void OnWake()
    {
        base.OnWake();
        // The tips are shown in turn, each day beginning with another one.
        _tip.Value = TextLocalization.GetTranslations(TipKeys[(Clock.UtcNow.DayOfYear + _shownTips++) % TipKeys.Length]);
    }
}
