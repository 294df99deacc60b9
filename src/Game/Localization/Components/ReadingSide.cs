namespace Lumora.Localization;

/// <summary>Aligns the text beside it to the side on which lines begin in the player's language.</summary>
[Needs(typeof(Text))]
public sealed class ReadingSide : Component
{
    protected override void OnEnable() =>
        Get<Text>()!.TextAnchor = TextLocalization.Language == SystemLanguage.Arabic_ar_AE ? TextAnchor.MiddleRight : TextAnchor.MiddleLeft;
}
