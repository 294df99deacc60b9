namespace Lumora.Merge;

/// <summary>Covers a cell of an event board until the player has reached the level that is written on it.</summary>
public sealed class TokenPlayerLevelLock : UntouchableToken
{
    [Stored] private Image _image = null!;
    [Stored] private Sprite[] _sprites = [];
    [Stored] private BaseUiAnimation _animation = null!;
    [Stored] private Text _levelText = null!;

    public override void Init(TokenData tokenData, GameController gameController)
    {
        base.Init(tokenData, gameController);
        if (tokenData.Modifier is PlayerLevelLockTokenModifier levelLock)
            _levelText.Value = $"{levelLock.Level}";
        _animation.Show();
        _image.Sprite = _sprites[Variant % _sprites.Length];
    }

    public Task MakeOpen() => _animation.DoHide(0);
}
