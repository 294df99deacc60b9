/*
 * Fills the season end popup with the player's leaderboard row, a background for the place and
 * texts that depend on the prize. It only reports the click through ButtonClicked; the popup then
 * takes the reward and closes.
 */
using Lumora.Localization;
using Lumora.Shop;

namespace Lumora.Events;

public sealed class MergeCatchEventSeasonEndPopupContent : MergeCatchEventPopupContent
{
    private const float PunchDelay = 3;

    [Stored] private PopupHeroine _heroine = null!;
    [Stored] private PlayerLeaderboardView _playerView = null!;
    [Stored] private Text _footerText = null!, _buttonText = null!;
    [Stored] private ShinyButton _button = null!;
    [Stored] private Image _placeBackgroundImage = null!;
    /// <summary>
    /// The pictures behind the number of the player's place. The first place has the key 0, and the last picture serves all further places.
    /// </summary>
    [Stored] private SerializedDictionary<int, Sprite> _placeBackgroundsMap = [];

    public event Action? ButtonClicked;

    public ShinyButton Button => _button;

    public override Task OnBeforeOpenStartAsync() => _heroine.Dress();

    public override void OnOpenStart(ViewParam? param)
    {
        base.OnOpenStart(param);
        var rows = MergeCatchEventManager.GetLeaderboardData();
        // The rows must include the player's own, since FindIndex returns -1 otherwise and the
        // next line would throw.
        var place = rows.FindIndex(static row => row.IsPlayer);
        _playerView.Init(rows[place], place);
        // The keys have to run from 0 without gaps: with three pictures, place 1 uses key 1 and
        // place 7 uses Min(7, 2) = 2.
        _placeBackgroundImage.Sprite = _placeBackgroundsMap[Math.Min(place, _placeBackgroundsMap.Count - 1)];

        // A configured place can still hold neither currency nor tokens, and then counts as having
        // no prize.
        var hasPrize = MergeCatchEventManager.CurrentConfig!.LeaderboardConfig.TryGetPlaceConfig(place, out var prize) && (prize.HasCurrencyReward || prize.HasTokenReward);
        _footerText.Value = hasPrize ? Texts.Popup.ButterflyEventSeasonEnd.CollectRewards : Texts.Popup.ButterflyEventSeasonEnd.EventOver;
        _buttonText.Value = hasPrize ? Texts.Common.Collect : Texts.Common.OK;
        _button.StartPunch(PunchDelay);
        _button.Click += OnButtonClicked;
    }

    public override void OnCloseStart()
    {
        base.OnCloseStart();
        // From here on a click during closing no longer raises ButtonClicked, so the reward is not
        // requested twice.
        _button.Click -= OnButtonClicked;
    }

    public override void OnCloseComplete() => _button.StopPunch();

    private void OnButtonClicked() => ButtonClicked.Raise();
}
