namespace Lumora.Shop;

/// <summary>The marker of a price on the piggy bank's bar. Once the bank has reached it, it is larger, golden, and glows.</summary>
public sealed class PiggyBankThresholdView : Element
{
    private const float ReachedScale = 1.32f;

    [Stored] private Text _text = null!;
    [Stored] private Image _image = null!;
    [Stored] private Sprite _ahead = null!, _reached = null!;
    [Stored] private ParticleSystem _glowVfx = null!;

    public void Init(int gemsAmount, float leftBorder, float rightBorder)
    {
        var isReached = PiggyBankManager.CurrentProgress >= gemsAmount;
        _text.Value = $"{gemsAmount}";
        _image.Sprite = isReached ? _reached : _ahead;
        Transform.SetLocalScaleXY(isReached ? ReachedScale : 1).SetLocalPositionX(float.Lerp(leftBorder, rightBorder, PiggyBankProgressBar.ShareOf(gemsAmount)));
        _glowVfx.Stop(clear: true);
        if (isReached)
            _glowVfx.Play();
    }
}
