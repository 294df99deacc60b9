namespace Lumora.Meta;

/// <summary>Thanks the player after the episode about the missing cat. However it is closed, it does not come again.</summary>
public sealed class SpecialOrderReceivedPopup : Popup
{
    [Stored] private ParticleSystem _glowVfx = null!;
    [Stored] private BaseButton _okButton = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        _okButton.Click += Close;
    }

    protected override void OnOpenStart(ViewParam? param) => _glowVfx.Play();

    protected override void OnCloseStart()
    {
        _glowVfx.Stop(clear: true);
        SpecialOrderDataManager.OnRewardCollected();
    }
}
