/*
 * Plays the merge lesson from the refreshed task bar to the first taps on the new generator. Each
 * step starts its work in Prepare and calls OnCompleted when done, and the lesson's queue sets
 * their order. They share the lesson's token type, the level of the piece and the target level.
 * Waits are tied to WhileRunning, so they are abandoned when it is cancelled.
 */
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Tutorials;

public sealed partial class MergeParentTutorialRunner
{
    /// <summary>
    /// Limits both the spawned tokens that are waited for and the click reports, which are numbered
    /// 1 to 5.
    /// </summary>
    private const int MostTaps = 5;

    private sealed class ReloadTaskBar(MergeParentTutorialRunner lesson) : Step(lesson)
    {
        public override void Prepare()
        {
            OnStarted();
            Reload().Forget();
        }

        private async Task Reload()
        {
            // OnCompleted follows in both branches, so missing mechanics do not hold up the
            // lesson. If WhileRunning is cancelled during the refresh, WaitAsync throws and
            // OnCompleted is not reached.
            if (TasksMechanics is { } orders)
                await orders.RefreshTasksList().WaitAsync(WhileRunning);
            else
                Log.Error("Mechanics TasksMechanics not found. Force complete");
            OnCompleted();
        }
    }

    private sealed class RewardStep(MergeParentTutorialRunner lesson) : GiftStep(lesson)
    {
        protected override Person Speaker => Person.Zudo;
        protected override string Words => Texts.MessageBox.Tutorials.LookANewItem;
        protected override string TakenReport => TutorialStepName.Merge_new_parent_reward_clicked;
    }

    private sealed class MergeStep(MergeParentTutorialRunner lesson) : PairStep(lesson)
    {
        private const double Pause = 0.5;

        public override void Prepare()
        {
            OnStarted();
            Merge().Forget();
        }

        private async Task Merge()
        {
            await Wait.Seconds(Pause, WhileRunning);
            // One merge is played per level, and the target level itself is excluded: from level 2
            // to target 4, pairs are sought at 2 and 3.
            for (var level = lesson._level; level < lesson._targetLevel; level++)
            {
                if (FindPair(lesson._tokenType, level) is not var (from, to))
                {
                    Log.Error($"Token {lesson._tokenType} {lesson._level} not found!");
                    // The merges that cannot be played are still reported. If no pair is found at
                    // level 3 with target 5, levels 3 and 4 are reported and the step then
                    // completes normally.
                    for (; level < lesson._targetLevel; level++)
                        Report(TutorialStepName.Merge_new_parent_merged(level));
                    break;
                }
                // Nothing is scrolled here, so both tokens must already be in view. Otherwise
                // EndLesson drops the remaining steps and completes this one, and the return keeps
                // OnCompleted from running twice.
                if (!Grid.IsInView(from) || !Grid.IsInView(to))
                {
                    EndLesson();
                    return;
                }
                await AwaitMerge(from, to);
                Report(TutorialStepName.Merge_new_parent_merged(level));
            }
            OnCompleted();
        }
    }

    private sealed class ShowInfoStep(MergeParentTutorialRunner lesson) : InfoStep(lesson)
    {
        /// <summary>How long the player may read what the generator produces before the hand shows the way out, in seconds.</summary>
        private const double ReadingTime = 3;

        public override void Prepare()
        {
            OnStarted();
            // PointAtButton runs when the speech has closed, or was rejected or dropped. Without a
            // generator of exactly the target level, the step completes with no speech.
            if (lesson.FindGenerator(lesson._tokenType, lesson._targetLevel) is { } generator)
                Introduce(generator, Texts.MessageBox.Tutorials.TapTheNewItem, TutorialStepName.Merge_new_parent_msg_click, PointAtButton).Forget();
            else
                OnCompleted();
        }

        /// <summary>
        /// The box events are hooked up only after the info button is tapped. The registration
        /// removes them if the lesson stops while the box is still open.
        /// </summary>
        private void PointAtButton() => PointAtInfo(() =>
        {
            Report(TutorialStepName.Merge_new_parent_infobar_clicked);
            BaseMessageBox.OpenComplete += OnBoxOpened;
            BaseMessageBox.CloseComplete += OnBoxClosed;
            WhileRunning.Register(StopListening);
        });

        private void OnBoxOpened(BaseMessageBox box)
        {
            if (box is not TokenInfoMessageBox info)
                return;
            foreach (var way in (BaseButton?[])[info.BackCollider, info.BackButton])
                if (way != null)
                    TutorialHighLight.Highlight(way);
            ShowWayOut(info).Forget();
        }

        private async Task ShowWayOut(TokenInfoMessageBox info)
        {
            await Wait.Seconds(ReadingTime, WhileRunning);
            // The player may have closed the box during the wait, and the hand must not return
            // after OnBoxClosed has hidden it.
            if (info is { ViewState: ViewState.Opened, BackButton: { } back })
                TutorialHand.DoPointTo(back).Forget();
        }

        private void OnBoxClosed(BaseMessageBox box)
        {
            if (box is not TokenInfoMessageBox)
                return;
            // Unhooking comes first, so closing a later info box cannot complete the step again. A
            // second call through WhileRunning does no harm, as removing an absent handler has no
            // effect.
            StopListening();
            Report(TutorialStepName.Merge_new_parent_infopopup_closed);
            TutorialHand.DoHide().Forget();
            TutorialHighLight.Unhighlight();
            OnCompleted();
        }

        private void StopListening()
        {
            BaseMessageBox.OpenComplete -= OnBoxOpened;
            BaseMessageBox.CloseComplete -= OnBoxClosed;
        }
    }

    private sealed class SpawnTokens(MergeParentTutorialRunner lesson) : TapStep(lesson)
    {
        public override void Prepare()
        {
            OnStarted();
            Tap().Forget();
        }

        private async Task Tap()
        {
            var reported = 0;
            if (lesson.FindGenerator(lesson._tokenType, lesson._targetLevel) is { } generator)
                await AwaitTaps(generator, MostTaps, ReportUpTo);
            else
                Log.Error($"Token not found {lesson._tokenType} {lesson._targetLevel}");
            // AwaitTaps can return early, for instance when charges or energy run out. After two
            // spawned tokens this call reports 3, 4 and 5; without a generator it reports all
            // five.
            ReportUpTo(MostTaps);
            OnCompleted();

            void ReportUpTo(int count)
            {
                // The shared counter keeps a number from being reported twice, and counts above
                // MostTaps add nothing.
                while (reported < Math.Min(count, MostTaps))
                    Report(TutorialStepName.FTUE_new_parent_click_complete(++reported));
            }
        }
    }
}
