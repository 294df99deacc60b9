/*
 * Explains the recycler token in a single message box. Prepare queues that step and subscribes,
 * while IsDue, CanBegin and Concerns answer the base runner's questions, all through the same test
 * of a token's type.
 */
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>The lesson about the swap cupboard: a box shows what it does, and closes by itself.</summary>
public sealed class TokenRecyclerTutorialRunner : BoardTutorialRunner
{
    private sealed class MessageBoxStep(TutorialId lesson) : PlayedSceneStep<TutorialTokenRecyclerInfoBox, TutorialAutoParentInfoBox.TutorialAutoParentInfoBoxParam>(
        lesson, Analytics, TutorialStepName.TokenRecycler_message_shown, TutorialStepName.TokenRecycler_message_closed)
    {
        /// <summary>
        /// Builds a new parameter object at each read, so changes to one don't carry over to the
        /// next.
        /// </summary>
        protected override TutorialAutoParentInfoBox.TutorialAutoParentInfoBoxParam Scene => new()
        {
            Person = Person.Dera,
            Text = Texts.MessageBox.TutorialTokenRecycler.Title,
            BottomText = Texts.MessageBox.TutorialTokenRecycler.Description,
            Position = new(0, 0, -1),
            CloseOnClick = true,
            ShowBlur = true,
            ParentType = TokenType.Recycler,
            ParentLevel = 1,
            TokenType = TokenType.BodyCare,
        };
    }

    private static readonly AnalyticsHelper Analytics = new(TutorialName.TokenRecycler);

    public override TutorialId Id => TutorialId.TokenRecycler;
    public override TutorialQueue Queue { get; } = [];

    /// <summary>
    /// Looks in the merge data, so it can be true while the grid holds no recycler.
    /// </summary>
    protected override bool IsDue => IsRecyclerExists();
    /// <summary>
    /// Stricter than IsDue: a recycler must be found on the board's own grid.
    /// </summary>
    protected override bool CanBegin => Board.Grid.FindAny(IsRecycler) is not null;

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        // Queued before subscribing, so a start triggered by an event finds the step in place.
        Queue.Add(new MessageBoxStep(Id));
        Subscribe();
    }

    protected override bool Concerns(TokenWrapper holder) => IsRecycler(holder.TokenData);

    private static bool IsRecycler(TokenData token) => token.Type == TokenType.Recycler;
    private static bool IsRecyclerExists() => MergeDataManager.GetTokens().Any(IsRecycler);
}
