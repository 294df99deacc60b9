/*
 * Loads a card's banner in the background and fades it in. Init hides the image and starts Show
 * without waiting for it, Show picks the sprite through Load, and OnReleased hands the sprite back
 * to Assets when the card is released.
 */
using Lumora.Data;
using Velmoran.AssetManagement;

namespace Lumora.Story;

/// <summary>The banner on an episode's card, blurred while the episode is locked. It fades in when it has been loaded and drawn.</summary>
public sealed class EpisodeListItemContentView : BaseEpisodeListItemContentView, Velmoran.ObjectPool.IReleasable
{
    private const string DefaultBanner = "EpisodeBanner_Default", DefaultBlurredBanner = "EpisodeBanner_Blurred_Default";
    private const float FadeTime = 0.2f, RetryPause = 1;

    [Stored] private Image _image = null!;

    public override void Init(EpisodeConfig episode, bool isUnlocked)
    {
        _image.SetAlpha(0);
        if (isUnlocked && !episode.IsFinishedOnce)
            SplashSpritesStorage.Prepare(episode.SplashId);
        (isUnlocked ? Show(episode.BannerReference, DefaultBanner, Alive) : Show(episode.BannerBlurredReference, DefaultBlurredBanner, Alive)).Forget();
    }

    public void OnReleased()
    {
        if (_image.Sprite != null)
            Assets.Unload(_image.Sprite);
        _image.Sprite = null;
    }

    /// <summary>
    /// A failed load is repeated after RetryPause seconds with no limit on the number of tries, so
    /// cancelling the token is what ends a load that keeps failing.
    /// </summary>
    private static async Task<Sprite?> Load(object key, CancellationToken token)
    {
        while (true)
        {
            try
            {
                return await Assets.LoadAsync<Sprite>(key, null, token);
            }
            catch (Exception e) when (e is not OperationCanceledException)
            {
                await Wait.Seconds(RetryPause, token);
            }
        }
    }

    private async Task Show(AssetReference banner, string fallback, CancellationToken alive)
    {
        // The fallback is loaded if the reference is invalid or its load yields null. A load that
        // throws stays in the retry loop instead.
        var sprite = (banner.IsValid ? await Load(banner, alive) : null) ?? await Load(fallback, alive);
        if (sprite == null)
            return;
        await Sprite.Drawn([sprite], alive);
        _image.Sprite = sprite;
        _image.DOFade(1, FadeTime);
    }
}
