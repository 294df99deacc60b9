using Lumora.Localization;

namespace Lumora;

public static class LoadingTips
{
    /// <summary>A random one. Without a text for it the line is hidden.</summary>
    public static void ShowTip(this Text line)
    {
        var tip = TipsConfig.GetTipKey() is { } key ? TextLocalization.GetTranslations(key) : null;
        line.Object.SetActive(!string.IsNullOrEmpty(tip));
        line.Value = tip ?? "";
    }
}
