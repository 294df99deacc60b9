using Lumora.Localization;

namespace Lumora;

public static class LoadingTips
{
    /// <summary>Shows a random tip, or hides the line if the tip has no text.</summary>
    public static void ShowTip(this Text line)
    {
        var tip = TipsConfig.GetTipKey() is { } key ? TextLocalization.GetTranslations(key) : null;
        line.Object.SetActive(!string.IsNullOrEmpty(tip));
        line.Value = tip ?? "";
    }
}
