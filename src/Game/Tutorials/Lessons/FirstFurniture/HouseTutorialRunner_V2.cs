/*
 * Sets the board to its initial level and then runs a single step. After three speeches, each
 * opened by the end of the one before, the step reveals the play button and puts a rule on the
 * board's page. The rule catches the opening of that page and repeats it with the home button
 * hidden. The step completes when the page has opened, not at the tap.
 */
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>The first lesson of a game that begins in the house. It leads to a board that is as on the first day.</summary>
public sealed class HouseTutorialRunner_V2 : BaseHouseTutorialRunner
{
    private sealed class Welcome(TutorialId lesson) : HouseStep(lesson, Analytics)
    {
        private BaseTutorialPageRule? _pageRule;

        public override void Prepare()
        {
            OnStarted();
            Greet().Forget();
        }

        private async Task Greet()
        {
            await UntilCalm();
            Report(TutorialStepName.Menu_house_dera_msg_show_1);
            Tell(Texts.MessageBox.Tutorials.YouNewOwner, TutorialStepName.Menu_house_dera_msg_click_1, () =>
                Tell(Texts.MessageBox.Tutorials.RenovationCost, TutorialStepName.Menu_house_dera_msg_click_2, () =>
                    Tell(Texts.MessageBox.Tutorials.GetMoreBucks, TutorialStepName.Menu_house_dera_msg_click_3, LeadToBoard)));
        }

        private void Tell(string text, string report, Action closed) => Tell(text, ChatEmotion.Normal, Vector3.Zero, report, closed);

        private void LeadToBoard()
        {
            var play = BasePage.GetPage<MainPage>()!.PlayButton;
            play.SetLocked(false);
            play.Show();
            play.StartPunch(MainPage.PunchDelay);
            play.RecalculateBounds();
            // The mask gets fixed numbers here, so the bounds are read only after the button has
            // been shown and measured again.
            var bounds = play.Bounds;
            TutorialMask.Show(
                new() { Position = bounds.Center.AsVector2(), Size = bounds.Size.AsVector2(), WithScale = true, MaskShape = TutorialMask.MaskShape.Triangle }, 0, 1.75f).Forget();
            PointAt(play, () =>
            {
                Report(TutorialStepName.Menu_house_play_click);
                TutorialMask.Hide().Forget();
            });

            _pageRule = new(static () => true);
            _pageRule.Started += OnRuleStarted;
            TransitionManager.AddRule<MergePage>(_pageRule);
            BasePage.OpenComplete += OnPageOpenComplete;
            // If the lesson is broken off, this takes back the rule and the handler of the static
            // event, which would otherwise outlive the step.
            WhileRunning.Register(StopWaiting);
        }

        // The board opens without its home button, which comes back when the page has closed.
        private void OnRuleStarted()
        {
            // The parameter is taken first, because RemoveRule clears the field. The callbacks
            // below are added to those that the caller already set.
            var param = _pageRule?.Param ?? new();
            RemoveRule();
            param.Open += static () => BasePage.GetPage<MergePage>()!.HomeButton.Hide();
            param.Closed += static () => BasePage.GetPage<MergePage>()!.HomeButton.Show();
            TransitionManager.OpenPastRulesBehindFade<MergePage>(param);
        }

        private void OnPageOpenComplete(BasePage page)
        {
            // The event reports other pages too, and they must not end the step.
            if (page is not MergePage)
                return;
            StopWaiting();
            OnCompleted();
        }

        /// <summary>
        /// May run twice, on completion and on cancellation: removing an absent handler does
        /// nothing, and RemoveRule returns once the field is null.
        /// </summary>
        private void StopWaiting()
        {
            BasePage.OpenComplete -= OnPageOpenComplete;
            RemoveRule();
        }

        private void RemoveRule()
        {
            if (_pageRule is null)
                return;
            _pageRule.Started -= OnRuleStarted;
            TransitionManager.RemoveRule<MergePage>(_pageRule);
            _pageRule = null;
        }
    }

    protected override TutorialStep FirstStep => new Welcome(Id);

    protected override void BeforeStart()
    {
        TutorialDataManager.CompleteTutorialStep(TutorialId.Bucks);
        TutorialDataManager.CompleteTutorialStep(TutorialId.Gems);
        MergeDataManager.SetInitialLevel();
    }
}
