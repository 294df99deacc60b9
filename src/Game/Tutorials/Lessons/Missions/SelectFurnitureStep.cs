using Lumora.House;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>A step in which the player chooses the first furniture. It ends when the player leaves the room, with furniture or without.</summary>
/// <param name="freesScreen">Whether touches reach everything again after the step.</param>
public sealed class SelectFurnitureStep(TutorialId lesson, TutorialRunner.AnalyticsHelper analytics, bool freesScreen) : HouseStep(lesson, analytics)
{
    private const float SpeechHeight = -2;

    private DecorThreeOptionsPanel _panel = null!;
    private BasePopup? _furnitureRejectedPopup;
    private bool _hasTried, _hasLeft;

    public override void Prepare()
    {
        OnStarted();
        _panel = BasePage.GetPage<RoomPage>()!.Panel;
        _panel.Preview += OnTried;
        _panel.Ad += OnTried;
        RoomPage.FurnitureChangeRejected += OnFurnitureChangeRejected;
        BasePage.OpenStart += OnPageOpenStart;
        WhileRunning.Register(StopListening);
        Offer().Forget();
    }

    private async Task Offer()
    {
        await Wait.Until(() => _hasLeft || (_panel.IsShowed && !Blocker.IsAnyShown), WhileRunning);
        if (_hasLeft)
            return;
        // The whole panel is lit, because the button that takes a card appears in it when the player tries the first one.
        TutorialHighLight.Highlight(_panel);
        TutorialMask.ShowAround(Cards).Forget();
        Say(new()
        {
            Person = Person.Dera,
            Emotion = ChatEmotion.Normal,
            Text = Texts.MessageBox.Tutorials.ReadyForFurnishing,
            Position = MentorPlace.Beside(Cards(), SpeechHeight),
            Opened = () => CloseWhenTried().Forget(),
            Closed = PutSpeechAway,
            Rejected = PutSpeechAway,
            Dropped = PutSpeechAway,
        });

        Bounds Cards() => _panel.OptionButtons.Select(static card => card.PreviewButton.Collider!.Bounds).Aggregate(static (all, card) => all.Enclose(card));
    }

    // The player may have tried a card before the speech was open.
    private async Task CloseWhenTried()
    {
        TutorialHighLight.HighlightMessageBox<MentorMessageBox>();
        await Wait.Until(() => _hasTried || _hasLeft, WhileRunning);
        await Wait.NextFrame(WhileRunning);
        BaseMessageBox.CloseLast();
    }

    private void PutSpeechAway()
    {
        Report(TutorialStepName.FTUE_linear_flow_decor_dera_msg_1_clicked);
        TutorialHighLight.UnhighlightMessageBox<MentorMessageBox>();
        TutorialMask.Hide().Forget();
    }

    private void OnTried(OptionElement card, int option) => _hasTried = true;

    private void OnFurnitureChangeRejected() => BasePopup.OpenStart += OnPopupOpenStart;

    // The popup may lead on to the shop, so touches reach everything while it is open.
    private void OnPopupOpenStart(BasePopup popup)
    {
        BasePopup.OpenStart -= OnPopupOpenStart;
        _furnitureRejectedPopup = popup;
        BasePopup.CloseComplete += OnPopupCloseComplete;
        TutorialHighLight.Unhighlight();
        TutorialHighLight.ResetCameraLayer();
    }

    private void OnPopupCloseComplete(BasePopup popup)
    {
        if (popup != _furnitureRejectedPopup)
            return;
        BasePopup.CloseComplete -= OnPopupCloseComplete;
        OfferAgain().Forget();
    }

    private async Task OfferAgain()
    {
        await Wait.Until(() => _hasLeft || (BasePopup.IsStackEmpty && !BasePage.OpenInProgress && !Blocker.IsAnyShown), WhileRunning);
        if (_hasLeft)
            return;
        TutorialHighLight.SetTutorialCameraLayer();
        TutorialHighLight.Highlight(_panel);
        SoftTutorialManager.ForceStartForCurrentView();
    }

    private void OnPageOpenStart(BasePage page)
    {
        if (page is not (MainPage or MergePage))
            return;
        _hasLeft = true;
        StopListening();
        TutorialDataManager.CompleteTutorialStep(TutorialId.Decor);
        TutorialHighLight.Unhighlight();
        if (freesScreen)
            TutorialHighLight.ResetCameraLayer();
        OnCompleted();
    }

    private void StopListening()
    {
        _panel.Preview -= OnTried;
        _panel.Ad -= OnTried;
        RoomPage.FurnitureChangeRejected -= OnFurnitureChangeRejected;
        BasePage.OpenStart -= OnPageOpenStart;
        BasePopup.OpenStart -= OnPopupOpenStart;
        BasePopup.CloseComplete -= OnPopupCloseComplete;
    }
}
