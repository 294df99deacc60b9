namespace Lumora.Localization;

/// <summary>Shows a localized text in the Text component beside it. Templates write it as <c>{ "type": "LocalizableText", "_entry":
/// "Common/Play" }</c>.</summary>
public sealed class LocalizableText : LocalizableText<Text>
{
    protected override string Text
    {
        get => TextMesh.Value;
        set => TextMesh.Value = value;
    }
}
