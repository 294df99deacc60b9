using Lumora.Data;

namespace Lumora.Events;

/// <summary>
/// Shows the first places of the leaderboard in large frames and all others in a list, in which the player's own row is always visible.
/// </summary>
public sealed class MergeCatchEventLeaderboardPopupContent : MergeCatchEventPopupContent
{
    private const float InfoButtonGap = 0.85f;

    [Stored] private Text _titleText = null!;
    [Stored] private BaseButton _infoButton = null!;
    /// <summary>
    /// The frames for the first places of the leaderboard, beginning with the first. Those for which there is no player stay hidden.
    /// </summary>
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
        // The player is always shown, with their real place, even if it is below the last one that is shown.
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
        // The button stands beside the title, whose width depends on the language.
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

    // A player among the first places has a frame, which does not follow changes of the name by itself.
    private void OnNameChanged(string? name) => GetCurrentPlayerView()?.ShowName(name);

    private void OnInfoClicked() => InfoClicked.Raise();
}
