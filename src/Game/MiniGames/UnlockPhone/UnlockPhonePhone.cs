namespace Lumora.MiniGames;

/// <summary>The phone on which the pattern is drawn.</summary>
public sealed class UnlockPhonePhone : Component
{
    private const float FadeOutTime = 0.3f, FadeInTime = 0.2f, UmbrellaTime = 0.75f;

    /// <summary>The parent of everything on the lock screen that takes touches.</summary>
    [Stored] private Transform _miniGame = null!;
    [Stored] private BaseUiAnimation _phoneAnimator = null!;
    /// <summary>The picture that covers the lock screen's dots.</summary>
    [Stored] private Image _phoneFade = null!;
    [Stored] private Sprite _selfie = null!;
    /// <summary>The umbrella whose handle is the pattern.</summary>
    [Stored] private Transform _umbrella = null!;

    private Sprite? _locked;

    public void Init()
    {
        _locked ??= _phoneFade.Sprite;
        _phoneFade.Sprite = _locked;
        _miniGame.Object.SetActive(false);
        _umbrella.Object.SetActive(false);
        _phoneAnimator.Hide();
    }

    public Task ShowPhone() => _phoneAnimator.DoShow(0);
    public Task HidePhone() => _phoneAnimator.DoHide(0);

    public async Task FadeOut()
    {
        _miniGame.Object.SetActive(true);
        await _phoneFade.DOFade(0, FadeOutTime).Ended(Alive);
    }

    public async Task FadeIn()
    {
        await _phoneFade.DOFade(1, FadeInTime).Ended(Alive);
        _miniGame.Object.SetActive(false);
    }

    /// <summary>Opens the umbrella over the handle that the player has drawn.</summary>
    public Task ShowUmbrella()
    {
        _umbrella.Object.SetActive(true);
        _umbrella.Change(scale: 1.06f, duration: 0.5f);
        return Wait.Seconds(UmbrellaTime, Alive);
    }

    /// <summary>Shows a selfie that somebody else has taken with the phone.</summary>
    public Task ShowSelfie()
    {
        _phoneFade.Sprite = _selfie;
        return FadeIn();
    }
}
