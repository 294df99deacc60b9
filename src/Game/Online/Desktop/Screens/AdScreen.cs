using Lumora.Localization;

namespace Lumora.Online;

/// <summary>Stands where an ad would be: Nola gives a tip, and one line says why she is there.</summary>
public class AdScreen : SdkScreen
{
    private static int _shownTips;

    [Stored] private Text _tip = null!;
    [Stored] private List<string> _tipKeys = [];

    public static string AddressOf(AdKind kind) => $"Pellkit/Screens/{kind}";

    protected override void OnWake()
    {
        base.OnWake();
        // In turn, from another one each day.
        _tip.Value = TextLocalization.GetTranslations(_tipKeys[(Clock.UtcNow.DayOfYear + _shownTips++) % _tipKeys.Count]);
    }
}
