namespace Lumora.Localization;

/// <summary>Keeps the text beside it to the side at which the player's language begins its lines.</summary>
[Needs(typeof(Text))]
public sealed class ReadingSide : Component
{
    protected override void OnEnable() =>
        Get<Text>()!.TextAnchor = TextLocalization.Language == SystemLanguage.Arabic_ar_AE ? TextAnchor.MiddleRight : TextAnchor.MiddleLeft;
}
