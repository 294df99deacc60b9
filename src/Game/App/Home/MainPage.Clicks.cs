using Lumora.Data;
using Lumora.Heroine;
using Lumora.House;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.MiniGames;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora;

// Where each button of the main page leads.
public sealed partial class MainPage
{
    private void ConnectButtons()
    {
        _playButton.Click += Play;
        _settingsButton.Click += static () => BasePopup.Open<SettingsPopup>();
        _decorButton.Click += OpenRoom;
        _lookButton.Click += static () => TransitionManager.OpenPage<SkinsPage>();
        _tikTokButton.Click += OpenTrends;
        _collectionButton.Click += static () => BasePopup.Open<CollectionsPopup>();
        _chatButton.Click += static () => TransitionManager.OpenPage<PhonePage>();
        _linearFlowCollectionsButton.Click += static () => BasePopup.Open<CollectionsPopup>();
        _linearFlowMissionsButton.Click += static () => BasePopup.Open<MissionsToDoPopup>();
        _specialOrderButton.Click += static () => BasePopup.Open<SpecialOrderPopup>();
    }

    private static void Play()
    {
        switch (ConstantsConfig.FlowType)
        {
            case GameFlowType.Default or GameFlowType.Linear or GameFlowType.LinearNoEpisodes:
                TransitionManager.OpenPageBehindFade<MergePage>();
                break;
            case GameFlowType.Mergeless:
                MissionsManager.RunNextMission();
                break;
            default:
                throw new ArgumentException($"Unexpected Game Flow Type {ConstantsConfig.FlowType}");
        }
    }

    /// <summary>Opens the page of the room on show or, if that is locked, of the room that is being furnished. It does nothing while that room is
    /// still being downloaded.</summary>
    public void OpenRoom() => OpenRoom(WhileOpen).Forget();

    private static async Task OpenRoom(CancellationToken whileOpen)
    {
        if (!TutorialController.IsDecorAvailable)
        {
            MessageBoxManager.Open<MentorMessageBox>(
                new MentorMessageBox.MessageParams { Person = Person.Dera, Text = Texts.MessageBox.Tutorials.RenovationCanWait, CloseOnClick = true });
            return;
        }
        if (!HouseManager.IsLoaded)
            return;
        // A locked room shows nothing of itself, so it may be missing on this device.
        if (await HouseManager.LeaveLockedRoom().WaitAsync(whileOpen) && HouseManager.CurrentRoomView.RoomView != null)
            TransitionManager.OpenPage<RoomPage>();
    }

    private static void OpenTrends()
    {
        if (TikTokDataManager.IsAvailable && !TikTokManager.TryRunTiktok())
            BasePopup.Open<FlowPopup>(new FlowPopup.Param { FlowType = FlowPopupConfig.FlowType.Trends, IsUserCaused = true });
    }
}
