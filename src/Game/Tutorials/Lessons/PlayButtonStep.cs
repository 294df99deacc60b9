using Lumora.Localization;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>A step on the main page in which somebody asks the player to press the play button. The next step opens the board.</summary>
public abstract class PlayButtonStep(TutorialId lesson, Person person, TutorialRunner.AnalyticsHelper analytics) : MentorStep(lesson, person)
{
    public override void Prepare()
    {
        OnStarted();
        var speech = Speech(Texts.MessageBox.Tutorials.LetsDoSome, ChatEmotion.Happy, new(0, -2, 0));
        speech.Opened = () => PointAtPlay().Forget();
        Say(speech);
    }

    // A copy of the button takes the press, because the button's own action would open the board at once.
    private async Task PointAtPlay()
    {
        var play = BasePage.GetPage<MainPage>()!.PlayButton;
        play.StopPunch();
        var wasShown = play.Object.ActiveSelf;
        play.Show();
        var copy = TutorialUtils.Duplicate<BaseButton>(play);
        copy.Object.SetLayer(play.Object.Layer, withChildren: true);
        play.Hide();
        BasePage.CloseComplete += OnPageClosed;
        WhileRunning.Register(BringBack);

        await (wasShown ? TutorialMask.Show(copy) : TutorialMask.ShowWith(copy)).WaitAsync(WhileRunning);
        TutorialHand.DoPointTo(copy).Forget();
        TutorialHighLight.SetTutorialButtonClick(copy, () =>
        {
            BaseMessageBox.CloseLast();
            analytics.AutoIncrementStep("button_play_click");
            TutorialMask.Hide().Forget();
            TutorialHighLight.Unhighlight();
            TutorialHand.DoHide().Forget();
            OnCompleted();
        });

        void OnPageClosed(BasePage page)
        {
            if (page is MainPage)
                BringBack();
        }

        void BringBack()
        {
            BasePage.CloseComplete -= OnPageClosed;
            if (play != null)
                play.Show();
            if (copy != null)
                copy.Object.Destroy();
        }
    }
}
