using Lumora.Heroine;

namespace Lumora.MiniGames;

/// <summary>Nola in front of her phone. A video may change her clothes, and afterwards she wears her own again.</summary>
public sealed class NolaTikTokSkeleton : TikTokSkeleton
{
    private const string ChangeEvent = "skin_change", ResetEvent = "skin_reset";

    [Stored] private string _intro = "", _idle = "", _happy = "", _sad = "";

    private bool _isDisguised;

    /// <summary>Dresses Nola. The task ends when the clothes have been loaded and drawn.</summary>
    public Task SetSkin(SkinModificationBuilder look) => look.ApplyTo(Skeleton);

    /// <summary>Loads looks for Nola and has them drawn, without changing what she wears.</summary>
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

    /// <summary>Changes Nola's clothes during a video.</summary>
    /// <param name="text">The items that change, as JSON. Unknown ones are skipped.</param>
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
