namespace Lumora.Events;

/// <summary>Reminds the player of the running event. It opens once a day, and whenever the event's button is clicked.</summary>
public sealed class AdditionalGridEventInfoPopup : AdditionalGridEventInvitation<BaseAdditionalGridEventInfoPopupContent>
{
    public static event Action? PlayButtonClicked;

    protected override Task<BaseAdditionalGridEventInfoPopupContent> Load() => AdditionalGridEventDataManager.CurrentContent!.GetInfoPopupContent(Transform);
    protected override void RaisePlayButtonClicked() => PlayButtonClicked.Raise();
}

/// <summary>The content of the popup that reminds the player of the event. Its info button shows the reward of the last level.</summary>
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
