using Lumora.Data;

namespace Lumora.Events;

/// <summary>Frames for the first places, and a list of all others, in which her own line floats.</summary>
public sealed class MergeCatchEventLeaderboardPopupContent : MergeCatchEventPopupContent
{
    private const float InfoButtonGap = 0.85f;

    [Stored] private Text _titleText = null!;
    [Stored] private BaseButton _infoButton = null!;
    /// <summary>In the order of the places. Those that are not needed stay hidden.</summary>
    [Stored] private PlayerLeaderboardView[] _topPlayers = [];
    [Stored] private VerticalListView _listView = null!;
    [Stored] private AnimationsSet _additionalAnimations = null!;
    [Stored] private List<ParticleSystem> _particleSystems = [];

    public event Action? InfoClicked;

    public PlayerLeaderboardView? GetTopPlayerView(int index) => _topPlayers.ElementAtOrDefault(index);

    public PlayerLeaderboardView? GetCurrentPlayerView() =>
        GetTopPlayerView(MergeCatchEventManager.GetPlayerLeaderboardPlace()) ?? _listView.Items.OfType<CurrentPlayerLeaderboardView>().FirstOrDefault();

    public override async Task OnBeforeOpenStartAsync()
    {
        var config = MergeCatchEventManager.CurrentConfig!;
        var rows = MergeCatchEventManager.GetLeaderboardData().Index().ToList();
        var own = rows.Find(static row => row.Item.IsPlayer);
        var shown = rows.Take(config.LeaderboardConfig.ShowPlaces).ToList();
        // She always is on it, at her real place.
        if (shown.Count > 0 && !shown.Contains(own))
            shown[^1] = own;

        for (var i = 0; i < _topPlayers.Length; i++)
        {
            _topPlayers[i].Object.SetActive(i < shown.Count);
            if (i < shown.Count)
                _topPlayers[i].Init(shown[i].Item, shown[i].Index);
        }
        foreach (var (place, row) in shown.Skip(_topPlayers.Length))
        {
            var key = $"{config.GeneralParams.EventId}_{(row.IsPlayer ? "CurrentPlayerView" : "PlayerView")}";
            if (await AddressableRecycler.Get<PlayerLeaderboardView>(key) is not { } view)
                continue;
            view.Object.SetLayer(Object.Layer, withChildren: true);
            view.Init(row, place);
            if (row.IsPlayer)
                _listView.AddFloating(view);
            else
                _listView.Add(view);
            if (view.Animation is { } animation)
                _additionalAnimations.Add(animation);
        }
    }

    public override void OnOpenStart(ViewParam? param)
    {
        base.OnOpenStart(param);
        // Beside the title, which every language makes as wide as it likes.
        _infoButton.Transform.SetLocalPositionX(_titleText.Transform.LocalPosition.X - _titleText.TextSize.X / 2 - InfoButtonGap);
        _infoButton.Click += OnInfoClicked;
        PlayerDataManager.NameChanged += OnNameChanged;
        _particleSystems.ForEach(static particles => particles.Play());
    }

    public override void OnCloseStart()
    {
        base.OnCloseStart();
        _infoButton.Click -= OnInfoClicked;
        PlayerDataManager.NameChanged -= OnNameChanged;
        _particleSystems.ForEach(static particles => particles.Stop());
    }

    public override void OnCloseComplete()
    {
        _additionalAnimations.Clear();
        _listView.Clear();
    }

    // A wreath is hers only for now.
    private void OnNameChanged(string? name) => GetCurrentPlayerView()?.ShowName(name);

    private void OnInfoClicked() => InfoClicked.Raise();
}
