using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Events;

/// <summary>A row of the butterfly event's leaderboard, with the prize for its place.</summary>
public class PlayerLeaderboardView : ListElement, IRecyclable
{
    [Stored] private Text? _placeText;
    [Stored] private Text _playerNameText = null!, _scoreText = null!;
    [Stored] private BaseUiAnimation? _animation;
    [Stored] private TokenSpriteElement _tokenSpriteElement = null!;
    [Stored] private Button _rewardButton = null!;
    [Stored] private float _rewardNativeSizeMultiplier = 1;

    private int _place;

    public BaseUiAnimation? Animation => _animation;

    private MergeCatchEventConfig.LeaderboardPlaceConfig? Prize =>
        MergeCatchEventManager.CurrentConfig is { } config && config.LeaderboardConfig.TryGetPlaceConfig(_place, out var prize) ? prize : null;

    /// <param name="place">The place, from 0.</param>
    public void Init(PlayerLeaderboardData data, int place)
    {
        _place = place;
        _animation?.Hide();
        _placeText?.Value = $"{place + 1}";
        ShowName(data.Name);
        _scoreText.Value = $"{data.Score}";
        if (Prize is { } prize)
            prize.ShowOn(_tokenSpriteElement, _rewardNativeSizeMultiplier, currencyLevel: 4).Forget();
        else
            _tokenSpriteElement.HideIcon();
    }

    internal void ShowName(string? name) => _playerNameText.Value = name ?? "";

    protected override void OnWake()
    {
        base.OnWake();
        _rewardButton.Click += () => Prize?.ShowTooltip(_tokenSpriteElement);
    }
}

/// <summary>The player's own row on the leaderboard. It shows a new name as soon as the player changes it.</summary>
public sealed class CurrentPlayerLeaderboardView : PlayerLeaderboardView, Velmoran.UI.IReceivable, Velmoran.UI.IReleasable
{
    public void OnReceived() => PlayerDataManager.NameChanged += ShowName;
    public void OnReleased() => PlayerDataManager.NameChanged -= ShowName;
}
