/*
 * Shows one advertising clip at a time in a box that the caller supplies, and reports its display
 * and the click on it. Show needs _isInitialized and a showable entry in _lines; it picks the next
 * entry, points the player at its file and hands over to Play, which starts the clip and sends the
 * impression. Click takes the entry at _currentLine and either opens the catalogue or lets Follow
 * report the click and open a page. Hide detaches the button and forgets the box, button and
 * player that Show stored.
 */
namespace Lumora.Online;

/// <summary>
/// Shows films about the publisher's other games, one after the other. Without an address for this in the remote configuration, or after the player
/// has taken back the privacy consent, nothing is requested or sent.
/// </summary>
public sealed partial class CrossPromoService
{
    private const int ClickIdLength = 10, MostAdvances = 100, ImpressionSeconds = 5;
    private const string ClickIdCharacters = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";
    private const string Catalogue = "crosspromo";
    private const string StorePage = "https://play.google.com/store/apps/details?id=";

    private static CrossPromoService? _instance;

    /// <summary>
    /// _isClickProcessing is set by Click and keeps a second click out until Follow has opened the
    /// page. Show clears it for the new clip.
    /// </summary>
    private bool _wasInitialized, _isInitialized, _isClickProcessing;
    /// <summary>The server's answer to the last report that a film has been shown.</summary>
    private string _skadData = "";
    /// <summary>
    /// The index in _lines of the clip picked last. It starts at -1, so the first advance lands on
    /// 0, and Hide leaves it alone, so the next Show goes on with the following clip.
    /// </summary>
    private int _currentLine = -1;
    private CrossPromoResponseLine[] _lines = [];

    // The parts of the box that is being shown.
    private SceneObject? _box;
    private BaseButton? _button;
    private PromoPlayer? _player;

    public static CrossPromoService Instance => _instance ??= new();

    private static bool HasConsent => PKManager.Instance.IsGdprApplicable();

    /// <summary>
    /// Array.Exists is false for an empty array, so once this has returned true, NextLine can
    /// divide by the length of _lines.
    /// </summary>
    public bool IsAvailable() => _isInitialized && HasConsent && Array.Exists(_lines, static line => line.CanBeShown);

    public void Show(SceneObject? box, BaseButton? button, PromoPlayer? player)
    {
        if (!_isInitialized)
        {
            PellkitDebug.LogWarning("[CrossPromo] service not initialized.");
            return;
        }
        if (box == null || button == null || player == null)
        {
            PellkitDebug.LogError("[CrossPromo][Show] Invalid arguments.");
            return;
        }
        (_box, _button, _player) = (box, button, player);
        if (!IsAvailable())
            return;

        _skadData = "";
        var line = NextLine();
        try
        {
            if (player.IsPlaying)
                player.Stop();
            player.Source = DataFolder.Path is { } folder ? Path.Combine(folder, line.GetLocalName()) : line.GetLocalName();
            _isClickProcessing = false;
            // Removing a handler that is not attached does nothing, so this pair leaves one
            // subscription however often Show gets the same button.
            button.Click -= Click;
            button.Click += Click;
            // The box must be active before Play, which refuses to start a player that is inactive
            // in the hierarchy.
            box.SetActive(true);
            Play(line, player);
        }
        catch (Exception e)
        {
            HandleError($"[Show] Message: {e.Message}, stacktrace: {e.StackTrace}", line.ExternalId);
        }
    }

    public void Hide()
    {
        if (_button != null)
            _button.Click -= Click;
        if (_player != null)
            _player.Stop();
        CloseBox();
        (_box, _button, _player) = (null, null, null);
    }

    /// <summary>Called when the player has clicked on the box with the film.</summary>
    public void Click()
    {
        if (_box == null || !_box.Active || _isClickProcessing || _lines.ElementAtOrDefault(_currentLine) is not { } line)
            return;
        _isClickProcessing = true;
        Pellkit.trackEvent("cross_click", line.AppTitle ?? "", line.ExternalId!);
        if (line.HasCatalog)
        {
            PKBridgeManager.Instance.ShowPellCatalogue(Catalogue, line.CatalogParams);
            _isClickProcessing = false;
            return;
        }
        // The same id goes into the event and into the address that Follow requests, so the two
        // can be matched. Letters and digits need no escaping there.
        var clickId = string.Concat(Enumerable.Range(0, ClickIdLength).Select(static _ => ClickIdCharacters[Chance.Range(0, ClickIdCharacters.Length)]));
        Pellkit.trackEvent("cross_click_id", clickId, line.ExternalId!);
        Follow(line, clickId).Forget();
    }

    /// <summary>
    /// Closes the box but keeps the references and the button's handler. Click then returns early
    /// because the box is inactive.
    /// </summary>
    public void OnVideoPlayerError(PromoPlayer player, string message)
    {
        PellkitDebug.LogError($"[CrossPromo] {message}");
        CloseBox();
        Pellkit.trackEvent("cross_error", message);
    }

    private static void HandleError(string text, string? extra = "")
    {
        PellkitDebug.LogError($"[CrossPromo]{text}");
        Pellkit.trackEvent("pk_vantor_exception", text, extra ?? "");
    }

    /// <summary>
    /// Advances from the last index and wraps around: with three entries of which the second cannot
    /// be shown, index 0 is followed by 2 and then by 0 again. The caller must have checked
    /// IsAvailable, because an empty array would make the remainder a division by zero.
    /// </summary>
    private CrossPromoResponseLine NextLine()
    {
        for (var i = 0; i < MostAdvances; i++)
        {
            _currentLine = (_currentLine + 1) % _lines.Length;
            if (_lines[_currentLine].CanBeShown)
                break;
        }
        return _lines[_currentLine];
    }

    private void Play(CrossPromoResponseLine line, PromoPlayer player)
    {
        if (!player.IsActiveAndEnabled)
        {
            var reasons = (player.Object.Active ? "" : "not active in the hierarchy; ") + (player.Object.ActiveSelf ? "" : "not active itself; ") + (player.Enabled ? "" : "component disabled; ");
            PellkitDebug.LogError($"[CrossPromo][Show] Cannot Play VideoPlayer. Reason: {reasons}");
            Pellkit.trackEvent("cross_error", $"Show failed. {reasons}");
            return;
        }
        Pellkit.trackEvent("cross_show", line.AppTitle ?? "", line.ExternalId!);
        PellkitDebug.Log($"[CrossPromo] Show: {line.AppTitle} - {line.ExternalId}");
        if (line.HasCatalog)
            PKBridgeManager.Instance.Track("trackPellCatalogueOffer", ("sourceType", Catalogue));
        player.Play();
        // If a clip fails at once, the box is closed already and nobody has seen the clip.
        if (_box != null && _box.ActiveSelf)
            TrackImpression(line).Forget();
    }

    private async Task TrackImpression(CrossPromoResponseLine line)
    {
        var answer = await PKNetworkService.Get(line.ImpressionUrl, ImpressionSeconds);
        if (answer.IsFailed)
        {
            PellkitDebug.LogError($"[CrossPromo] TrackImpression NetworkError: {answer.Error}");
            return;
        }
        _skadData = answer.Text;
        if (_skadData != "")
            PellkitDebug.Log($"[CrossPromo]: {_skadData}");
    }

    /// <summary>Reports the player's click and opens the other game's page, even if the report fails.</summary>
    private async Task Follow(CrossPromoResponseLine line, string clickId)
    {
        // Consent is read again because it may have been withdrawn since the clip was shown; the
        // page opens in either case. The id is appended with an ampersand, so ClickUrl must
        // already contain a query.
        if (HasConsent)
            await PKNetworkService.GetWithoutRedirects($"{line.ClickUrl}&click_id={clickId}");
        Device.OpenAddress(string.IsNullOrEmpty(line.ResultUrl) ? StorePage + Uri.EscapeDataString(line.AppStoreId ?? "") : line.ResultUrl);
        _isClickProcessing = false;
    }

    private void CloseBox()
    {
        if (_box != null)
            _box.SetActive(false);
    }
}
