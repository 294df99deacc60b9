using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>The left side of the info panel, with the token's picture, name and level. A tap on the picture shows the whole chain.</summary>
public sealed class TokenInfoBlock : Component
{
    private const float IconSize = 0.8f, WebbedAlpha = 0.65f;

    /// <summary>The horizontal place and the width of the token's name and description, by the number of buttons beside them.</summary>
    private static readonly (float X, float Width)[] TitlePlaces = [(0.26f, 6.62f), (-0.05f, 6f), (-1.05f, 4f), (-1.95f, 2.2f)];

    [Stored] private TokenSpriteElement _icon = null!;
    [Stored] private SceneObject _web = null!;
    [Stored] private BaseButton _iconButton = null!;
    [Stored] private SceneObject _defaultInfoObject = null!, _lockedInfoObject = null!;
    [Stored] private Text _title = null!, _levelText = null!, _lockedTypeLabel = null!, _lockedInfo = null!;

    private (TokenType Type, int Level) _token;

    /// <summary>Whether the picture answers taps.</summary>
    public new bool Enabled { get; set; }
    /// <summary>How much wider the text lines are in a wider panel, in units of the world.</summary>
    public float ExtraWidth { get; set; }
    public BaseButton IconButton => _iconButton;
    public TokenSpriteElement Icon => _icon;

    public void Set(TokenWrapper tokenWrapper, int buttonsCount)
    {
        _token = (tokenWrapper.TokenData.Type, tokenWrapper.TokenData.Level);
        var isWebbed = tokenWrapper.Token is TokenLocked;
        _defaultInfoObject.SetActive(!isWebbed);
        _lockedInfoObject.SetActive(isWebbed);
        _web.SetActive(isWebbed);

        var (x, width) = TitlePlaces[buttonsCount];
        foreach (var line in (ReadOnlySpan<Text>)[_title, _levelText, _lockedTypeLabel, _lockedInfo])
        {
            line.Transform.SetLocalPositionX(x + ExtraWidth / 2);
            line.Boundary = line.Boundary with { X = width + ExtraWidth };
        }
        var ownTitle = tokenWrapper.Token.GetInfoBarTitle();
        (_title.Value, _title.Scale) = ownTitle == "" ? (TokenHelper.Name(_token), 0.6f) : (ownTitle, 0.4f);
        _levelText.Value = $"{Texts.Common.Level} {_token.Level}";

        _icon.SetAlpha(isWebbed ? WebbedAlpha : 1);
        _icon.LoadIcon(_token.Type, _token.Level, IconSize).Forget();
    }

    protected override void OnWake() => _iconButton.Click += () =>
    {
        if (Enabled)
            TokenInfoMessageBox.Show(_token.Type, _token.Level);
    };
}
