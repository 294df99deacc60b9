using Lumora.Heroine;

namespace Lumora.MiniGames;

/// <summary>The heroine before her telephone. A video may change her clothes; afterwards she wears her own again.</summary>
public sealed class NolaTikTokSkeleton : TikTokSkeleton
{
    private const string ChangeEvent = "skin_change", ResetEvent = "skin_reset";

    [Stored] private string _intro = "", _idle = "", _happy = "", _sad = "";

    private bool _isDisguised;

    /// <summary>Until her clothes have come and are drawn.</summary>
    public Task SetSkin(SkinModificationBuilder look) => look.ApplyTo(Skeleton);

    /// <summary>Loads looks into her skeleton and has them drawn, without a change to what she wears.</summary>
    public async Task PreloadSkins(IEnumerable<string> skins, CancellationToken token)
    {
        string[] names = [.. skins.Distinct()];
        await SkinModificationBuilder.Current.PreloadSkins(Skeleton, names).WaitAsync(token);
        await Task.WhenAll(names.Select(Skeleton.Skeleton.Data.FindSkin).OfType<Skin>().Select(skin => skin.Drawn(token)));
    }

    public Task PlayIntro() => PlayThenIdle(_intro, noMix: true);
    public Task PlayHappy() => React(_happy);
    public Task PlaySad() => React(_sad);

    protected override void OnSkeletonEvent(TrackEntry entry, ClipEvent animationEvent)
    {
        if (animationEvent.Name == ChangeEvent)
            ChangeClothes(animationEvent.Text);
        else if (animationEvent.Name == ResetEvent)
            ResetSkin();
    }

    private Task React(string clip)
    {
        ResetSkin();
        return PlayThenIdle(clip, noMix: false);
    }

    private async Task PlayThenIdle(string clip, bool noMix)
    {
        await PlaySafeAnimation(clip, noMix);
        Skeleton.SetAnimation(0, _idle, loop: true);
    }

    private void ResetSkin()
    {
        if (_isDisguised)
            SetSkin(SkinDataManager.GetCurrentSkinBuilder()).Forget();
        _isDisguised = false;
    }

    /// <param name="text">What she changes of her own look. What is unknown in it stays as it is.</param>
    private void ChangeClothes(string text)
    {
        if (NolaSkinJson.FromJson(text) is not { } change)
            return;
        var look = SkinDataManager.GetCurrentSkinBuilder();
        foreach (var (category, id) in change.Items)
            if (category.Storage() is not { } storage)
                Log.Error($"Category {category} not found!", this);
            else if (storage.Items.FirstOrDefault(item => item.Skin == id) is not { } item)
                Log.Error($"Item {id} not found!", this);
            else
                look.Change(item);
        _isDisguised = true;
        SetSkin(look).Forget();
    }
}
