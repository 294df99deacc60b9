using Lumora.Online;

namespace Lumora.MiniGames;

/// <summary>The cards with the looks of a level. The last one costs a video, if one is available.</summary>
public sealed class PickOutfitPanel : Component
{
    public const RewardAdsPlacement Video = RewardAdsPlacement.epic_minigame_skin_choise_click;

    private const int PaidItem = 2;
    private const float Stagger = 0.1f;

    [Stored] private PickOutfitItem[] _items = [];

    /// <summary>The levels whose video has been watched. They stay free when the player starts over.</summary>
    private readonly HashSet<PickOutfitMiniGame.Level> _paid = [];
    private PickOutfitMiniGame.Level? _level;

    /// <summary>Raised when a look that is free has been chosen, with its index.</summary>
    public event Action<int>? Click;
    /// <summary>Raised when a look that costs a video has been chosen and the video has been watched, with the look's index.</summary>
    public event Action<int>? ClickAds;
    /// <summary>Raised when the next level can be played.</summary>
    public event Action? Changed;

    public IReadOnlyList<PickOutfitItem> Items => _items;
    public bool IsShowed { get; private set; }
    /// <summary>Whether a look of this level has been chosen.</summary>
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

    /// <summary>Shows the looks of a level on the cards, and hides cards for which there is none.</summary>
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
