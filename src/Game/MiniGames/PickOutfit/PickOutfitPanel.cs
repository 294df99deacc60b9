using Lumora.Online;

namespace Lumora.MiniGames;

/// <summary>The three looks of a level. The last one costs a video, when there is one.</summary>
public sealed class PickOutfitPanel : Component
{
    public const RewardAdsPlacement Video = RewardAdsPlacement.epic_minigame_skin_choise_click;

    private const int PaidItem = 2;
    private const float Stagger = 0.1f;

    [Stored] private PickOutfitItem[] _items = [];

    /// <summary>Whose video she has watched. It counts also when she starts over.</summary>
    private readonly HashSet<PickOutfitMiniGame.Level> _paid = [];
    private PickOutfitMiniGame.Level? _level;

    /// <summary>With the item's index. The second one comes after its video.</summary>
    public event Action<int>? Click, ClickAds;
    /// <summary>The next level can be played.</summary>
    public event Action? Changed;

    public IReadOnlyList<PickOutfitItem> Items => _items;
    public bool IsShowed { get; private set; }
    /// <summary>A look of this level has been chosen.</summary>
    public bool IsBlockerShowed { get; private set; }

    public async Task DoShow(PickOutfitMiniGame.Level level)
    {
        IsBlockerShowed = false;
        await Show(level);
        IsShowed = true;
    }

    public async Task DoChange(PickOutfitMiniGame.Level level)
    {
        await Show(level);
        IsBlockerShowed = false;
        Changed.Raise();
    }

    public Task DoHide()
    {
        IsShowed = false;
        return Task.WhenAll(_items.Select(static item => item.DoHide()));
    }

    public void Hide()
    {
        Array.ForEach(_items, static item => item.Hide());
        _paid.Clear();
        IsShowed = false;
    }

    public void ShowBlocker()
    {
        IsBlockerShowed = true;
        Array.ForEach(_items, static item => item.ShowBlocker());
    }

    protected override void OnWake()
    {
        foreach (var (i, item) in _items.Index())
        {
            item.Click += () =>
            {
                ShowBlocker();
                Click.Raise(i);
            };
            item.ClickAds += () => WatchVideo(i).Forget();
        }
    }

    /// <summary>Each item shows its look, or swaps it for the one on show. Those for which there is none make way.</summary>
    private Task Show(PickOutfitMiniGame.Level level)
    {
        _level = level;
        var needsVideo = !_paid.Contains(level) && Video.IsAvailable();
        return Task.WhenAll(_items.Select((item, i) =>
        {
            if (i >= level.Suits.Length)
                return item.IsShowed ? item.DoHide() : Task.CompletedTask;
            var (icon, ads) = (level.Suits[i].Datas[0].IconFactory, i == PaidItem && needsVideo);
            return item.IsShowed ? item.Change(icon, ads, i * Stagger) : item.DoShow(icon, ads, i * Stagger);
        }));
    }

    private async Task WatchVideo(int index)
    {
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        if (!await AdsManager.ShowRewardWithMessage(Video, Transform).WaitAsync(Alive))
            return;
        _paid.Add(_level!);
        ShowBlocker();
        ClickAds.Raise(index);
    }
}
