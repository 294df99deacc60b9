using Lumora.Localization;
using Lumora.Online;
using Lumora.Tutorials;

namespace Lumora;

/// <summary>Shows the server's save beside the one on this device, and lets the player choose. Either choice overwrites the other save, so the back
/// key makes none.</summary>
public sealed class CloudSavePopup : Popup, IAskedInLessons
{
    private const float SecondsPerTurn = 1.7f;

    [Stored] private BaseButton _useCloudDataButton = null!, _useLocalDataButton = null!, _tryAgainButton = null!;
    [Stored] private SaveSummaryView _cloudSummary = null!, _localSummary = null!;
    [Stored] private Image _spinner = null!;
    [Stored] private Text _reason = null!;
    [Stored] private SceneObject _defaultState = null!, _downloadingState = null!, _errorState = null!;

    public BaseButton LocalSaveButton => _useLocalDataButton;

    private bool TakesChoice => ViewState == ViewState.Opened && !_downloadingState.ActiveSelf;

    protected override void OnCreate()
    {
        base.OnCreate();
        _useCloudDataButton.Click += () => OnCloudDataButtonClick().Forget();
        _tryAgainButton.Click += () => OnCloudDataButtonClick().Forget();
        _useLocalDataButton.Click += OnLocalDataButtonClick;
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        Enter(_defaultState);
        _localSummary.Show(BackendManager.CloudSaveInfo.Local);
        ShowCloudSummary().Forget();
    }

    private async Task ShowCloudSummary()
    {
        _cloudSummary.Show(default);
        var (summary, _) = await BackendManager.TryGetCloudSaveInfoAsync().WaitAsync(Alive);
        _cloudSummary.Show(summary.GetValueOrDefault());
        _reason.Value = TextLocalization.GetTranslations(CloudDataManager.IsAhead(summary) ? "Popup/CloudSave/SyncProgress" : "Popup/CloudSave/OtherComputer");
    }

    private void Enter(SceneObject state)
    {
        foreach (var each in (SceneObject[])[_defaultState, _downloadingState, _errorState])
            each.SetActive(each == state);
        _useLocalDataButton.Object.SetActive(state != _downloadingState);
    }

    private void OnLocalDataButtonClick()
    {
        if (!TakesChoice)
            return;
        Close();
        BackendManager.WriteAllSaveDataForced().Forget();
    }

    private async Task OnCloudDataButtonClick()
    {
        if (!TakesChoice)
            return;
        Enter(_downloadingState);
        var turning = Tween.Progress(turn => _spinner.Transform.LocalAngles = new(0, 0, -360 * turn), SecondsPerTurn).With(Eases.Linear).Loop(-1).BindTo(_spinner);
        if (await BackendManager.RestoreSaveAsync())
        {
            Application.Quit();
            return;
        }
        turning.Kill();
        Enter(_errorState);
    }
}
