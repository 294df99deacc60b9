/*
 * Teaches in a single step, a chain of speeches in which the end of one opens the next. Greet
 * begins it once the screen is calm, the second speech brings out the bucks bar with a mask around
 * it, and the mask goes after the third. The fourth leads to the play button, whose tap completes
 * the step.
 */
using Lumora.Localization;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>The first lesson in the house, taught after the first merges: the house needs bucks, and the board earns them.</summary>
public sealed class HouseTutorialRunner : BaseHouseTutorialRunner
{
    private sealed class Welcome(TutorialId lesson) : HouseStep(lesson, Analytics)
    {
        public override void Prepare()
        {
            OnStarted();
            Greet().Forget();
        }

        // The player sees the Hall before anybody speaks.
        private async Task Greet()
        {
            await UntilCalm();
            Report(TutorialStepName.Menu_house_dera_msg_show_1);
            Tell("YouNewOwner", TutorialStepName.Menu_house_dera_msg_click_1, NameThePrice);
        }

        /// <summary>
        /// The bar comes when this speech opens, not when it closes, so that it can be seen while
        /// the player reads.
        /// </summary>
        private void NameThePrice() => Tell("YouGonnaNeedSome", TutorialStepName.Menu_house_dera_msg_click_2, LookIntoThePurse, () => ShowBucks().Forget());

        private void LookIntoThePurse() => Tell("WoahYoureBroke", TutorialStepName.Menu_house_dera_msg_click_3, () =>
        {
            TutorialMask.Hide().Forget();
            Tell("ThatAlrightIllShow", TutorialStepName.Menu_house_dera_msg_click_4, LeadToBoard);
        });

        private void LeadToBoard() => PointAt(BasePage.GetPage<MainPage>()!.PlayButton, () =>
        {
            Report(TutorialStepName.Menu_house_play_click);
            OnCompleted();
        });

        private static async Task ShowBucks()
        {
            var bar = MainTopBar.BucksBar;
            TutorialMask.ShowAround(() => bar.Collider!.Bounds).Forget();
            TutorialDataManager.CompleteTutorialStep(TutorialId.Bucks);
            await bar.DoShow(LayerHelper.Page, 0);
        }

        /// <summary>
        /// Builds the key from the short name: "YouNewOwner" is looked up as
        /// "MessageBox/Tutorials/YouNewOwner".
        /// </summary>
        private void Tell(string text, string report, Action closed, Action? opened = null) =>
            Tell(TextLocalization.GetTranslations($"MessageBox/Tutorials/{text}"), ChatEmotion.Normal, Vector3.Zero, report, closed, opened);
    }

    protected override TutorialStep FirstStep => new Welcome(Id);
}
