namespace Lumora.Events;

/// <summary>Reminds her of the event once a day, and whenever she taps its button.</summary>
public sealed class AdditionalGridEventInfoPopup : AdditionalGridEventInvitation<BaseAdditionalGridEventInfoPopupContent>
{
    public static event Action? PlayButtonClicked;

    protected override Task<BaseAdditionalGridEventInfoPopupContent> Load() => AdditionalGridEventDataManager.CurrentContent!.GetInfoPopupContent(Transform);
    protected override void RaisePlayButtonClicked() => PlayButtonClicked.Raise();
}

/// <summary>It also knows what waits at the last level.</summary>
public class BaseAdditionalGridEventInfoPopupContent : AdditionalGridEventInvitationContent
{
    [Stored] private AdditionalGridEventPrizePopup _prizePopup = null!;
    [Stored] private BaseButton _infoButton = null!;

    public override void OnOpenStart()
    {
        _prizePopup.Hide();
        base.OnOpenStart();
        if (AdditionalGridEventDataManager.CurrentConfig?.Rewards.LastCheckPoint is { } last)
            _prizePopup.SetData(last.PremiumReward, isPremium: true);
        _infoButton.Click += OnInfoClick;
    }

    public override void OnCloseStart()
    {
        base.OnCloseStart();
        _prizePopup.Click -= OnPrizeClick;
        _infoButton.Click -= OnInfoClick;
    }

    private void OnInfoClick()
    {
        _prizePopup.DoShow();
        _prizePopup.Click -= OnPrizeClick;
        _prizePopup.Click += OnPrizeClick;
    }

    private void OnPrizeClick()
    {
        _prizePopup.DoHide();
        _prizePopup.Click -= OnPrizeClick;
    }
}
