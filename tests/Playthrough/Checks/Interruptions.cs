using Lumora.Merge;
using Lumora.Meta;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Playthrough;

/// <summary>Counts the popups and boxes that come unasked and belong to no lesson. None may come in the first quarter of an hour.</summary>
public sealed class Interruptions(SensiblePlayer she)
{
    private const double QuietSeconds = 15 * 60;

    /// <summary>Views that answer something the player did a moment before.</summary>
    private static readonly Type[] Answers =
    [
        typeof(LevelUpPopup), typeof(LootBoxPopup), typeof(StoryCompletePopup), typeof(TokenInfoMessageBox), typeof(SaveHerPopup), typeof(RetryEpisodePopup), typeof(LoadingErrorResolveDialog),
        typeof(Shop.GiftMarathonPopup), typeof(Events.ChampionsCupEventLeaderboardPopup), typeof(BattlePassPopup), typeof(BattlePassCompletedTaskMessageBox), typeof(BattlePassTaskRewardMessageBox), typeof(BattlePassPurchaseMessageBox),
        typeof(Events.AdditionalGridEventLevelUpPopup),
        // A lesson may lead to these after its end, and the cup's first table explains itself when the player leaves it.
        typeof(MentorMessageBox), typeof(FlowPopup),
    ];

    // On the board, the bake-off's steps follow a prize that the player has taken. At home they open by themselves when it is over.
    private static bool IsAnswer(View view) => Answers.Contains(view.Type) || (view is Events.MergeChallengeProgressPopup && BasePage.TopPage is MergePage);

    public int Count { get; private set; }

    /// <summary>Counts unasked popups and boxes until the launch ends. One in the first quarter of an hour is a finding.</summary>
    public Task Watch(bool isFirstVisit)
    {
        View? shown = null;
        return Wait.Until(() =>
        {
            var top = (View?)BaseMessageBox.Top ?? BasePopup.Top;
            if (top != null && top != shown && top.ViewState == ViewState.Opening && she.Doing != Deeds.Button && !TutorialController.IsRunning && !IsAnswer(top))
            {
                Count++;
                if (isFirstVisit && Clock.RealTime < QuietSeconds)
                    throw new Finding($"{top.Type.Name} has come unasked in the first quarter of an hour");
            }
            shown = top;
            return false;
        }, Game.Running);
    }
}
