using Lumora.Heroine;
using Lumora.MiniGames;

namespace Lumora.Scenes;

/// <summary>One trend video after the other, with sound and in any outfit. The command "strip FOLDER Noodle/Slurp --outfit Baker" prints one as a
/// sheet of pictures, from which anybody should be able to tell what happens.</summary>
public sealed class TrendVideosScene : TestScene
{
    private TrialTrend? _trend;
    private Audio? _sound;
    private int _video, _outfit;

    private static IReadOnlyList<BaseSkinItemData> Outfits => SkinCategory.Suit.Storage()!.Items;

    protected override void Build()
    {
        SkinManager.InitFirstSession();
        TikTokAnimationConfig.TikTokTrendVariation[] videos = [.. TrialTrend.Videos];
        AddButton("Video", new(-4, 9.6f, 0), () => Show(videos[_video++ % videos.Length]).Forget());
        AddButton("Outfit", new(4, 9.6f, 0), () =>
        {
            _outfit++;
            Show(videos[Math.Max(0, _video - 1) % videos.Length]).Forget();
        });
    }

    public override async Task Play(Player player)
    {
        foreach (var video in TrialTrend.Videos)
        {
            await player.Tap("Do Video");
            await Wait.Seconds(0.2, Game.Running);
            Expect(_trend!.Length is > 5 and < 7.1f, $"{video.Animation} lasts from 5 to 7 seconds");
        }
        await player.Tap("Do Outfit");
        await _trend!.Play();
    }

    private async Task Show(TikTokAnimationConfig.TikTokTrendVariation video)
    {
        _trend?.Remove();
        _sound?.Stop(force: true);
        var trend = _trend = new(video);
        await trend.Dress(Outfits[_outfit % Outfits.Count].Name);
        if (trend != _trend)
            return;
        _sound = trend.Sound.PlaySound();
        await trend.Play();
    }
}
