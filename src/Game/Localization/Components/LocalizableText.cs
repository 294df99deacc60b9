namespace Lumora.Localization;

/// <summary>In a template it stands beside a Text: <c>{ "type": "LocalizableText", "_entry": "Common/Play" }</c>.</summary>
public sealed class LocalizableText : LocalizableText<Text>
{
    protected override string Text
    {
        get => TextMesh.Value;
        set => TextMesh.Value = value;
    }
}
