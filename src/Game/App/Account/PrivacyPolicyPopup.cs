using Lumora.Data;
using Lumora.Online;

namespace Lumora;

/// <summary>Leads to the privacy policy, and lets the player revoke their consent.</summary>
public sealed class PrivacyPolicyPopup : Popup
{
    private const float DefaultBackgroundYPosition = 1.1544f, DefaultBackgroundYSize = 6.841199f;
    private const float GdprBackgroundYPosition = -0.05f, GdprBackgroundYSize = 9.27f;
    private const string ShippedPage = "Pellkit/Screens/Privacy";

    [Stored] private Image _background = null!;
    [Stored] private BaseButton _buttonPrivacy = null!, _buttonRevokeConsent = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        _buttonPrivacy.Click += OpenPrivacy;
        _buttonRevokeConsent.Click += OpenRevokeConsent;
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        LayOut();
    }

    private static void OpenPrivacy()
    {
        if (string.IsNullOrEmpty(ConstantsConfig.PrivacyPolicyUrl) || !Device.OpenAddress(ConstantsConfig.PrivacyPolicyUrl))
            SdkScreen.Open(ShippedPage, static _ => { });
    }

    private void OpenRevokeConsent()
    {
        PKManager.Instance.RevokeGdprConsent();
        LayOut();
    }

    private void LayOut()
    {
        var applies = PKManager.Instance.IsGdprApplicable();
        _buttonRevokeConsent.SetVisible(applies);
        _background.Transform.SetLocalPositionY(applies ? GdprBackgroundYPosition : DefaultBackgroundYPosition);
        _background.Size = _background.Size with { Y = applies ? GdprBackgroundYSize : DefaultBackgroundYSize };
    }
}
