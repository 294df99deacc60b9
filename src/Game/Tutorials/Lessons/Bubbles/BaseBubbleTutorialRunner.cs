/*
 * Runs the lesson in which a bubble is tapped and then popped free of charge. Prepare queues the
 * two steps and starts listening; IsDue lets the inherited page rule open the board, and CanBegin
 * decides on the open grid whether the lesson starts. ShowBubbleStep leaves the bubble in
 * _tokenWrapper for PopBubbleStep, which ends at once if it finds null there.
 */
using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>
/// The lesson about the first bubble of a kind: the player taps it and pops it for nothing. <see cref="TokenBubble.LessonOf"/> says which
/// lesson belongs to a bubble.
/// </summary>
public abstract class BaseBubbleTutorialRunner : BoardTutorialRunner
{
    protected sealed class ShowBubbleStep(BaseBubbleTutorialRunner lesson) : BoardStep(lesson)
    {
        protected override async Task Teach()
        {
            lesson._tokenWrapper = lesson.FindBubble();
            if (lesson._tokenWrapper is { } holder && !await AskForTap(holder, lesson.HighlightMessage))
                lesson._tokenWrapper = null;
        }
    }

    protected sealed class PopBubbleStep(BaseBubbleTutorialRunner lesson) : BoardStep(lesson)
    {
        protected override async Task Teach()
        {
            if (lesson._tokenWrapper is not { Token: TokenBubble bubble } holder)
                return;
            IntroduceGems();
            await OfferForFree(holder, lesson.PopMessage);

            var isPopped = false;
            // Listening starts before SkipTimer, so that a pop completed during that call is not
            // missed. The event is static and reports other bubbles too, hence the comparison in
            // OnPopped.
            TokenBubble.PopCompleted += OnPopped;
            using var listening = WhileRunning.Register(StopListening);
            bubble.SkipTimer(fromAds: false);
            await Wait.Until(() => isPopped, WhileRunning);
            StopListening();

            void OnPopped(TokenBubble popped) => isPopped |= popped == bubble;
            void StopListening() => TokenBubble.PopCompleted -= OnPopped;
        }
    }

    /// <summary>The lessons about bubbles, the most common kind first. If several wait, the last one here is taught first.</summary>
    private static readonly TutorialId[] Kinds = [TutorialId.Bubble, TutorialId.FireworkBubble, TutorialId.PowerupBubble];

    private TokenWrapper? _tokenWrapper;

    public override TutorialQueue Queue { get; } = [];

    protected abstract string HighlightMessage { get; }
    protected abstract string PopMessage { get; }

    protected override bool IsDue => Board.MergeDataManager.GetTokens().Any(IsTokenValid);
    protected override bool CanBegin => !HasRarerBubble() && FindBubble() is not null;

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        Queue.Add(new ShowBubbleStep(this), new PopBubbleStep(this));
        Subscribe();
    }

    protected override bool Concerns(TokenWrapper holder) => IsTokenValid(holder.TokenData);

    private bool IsTokenValid(TokenData token) => token.Modifier is BubbleTokenModifier && TokenBubble.LessonOf(token.Type) == Id;

    private TokenWrapper? FindBubble() => Board.Grid.FindAny(IsTokenValid, includeLocked: true);

    /// <summary>
    /// Holds this lesson back while a bubble of a later entry in Kinds waits for its own untaught
    /// lesson. For Bubble at index 0, a saved bubble of PowerupBubble at index 2 gives true until
    /// that lesson is completed. PowerupBubble itself has no higher index above it, so nothing
    /// holds it back here.
    /// </summary>
    private bool HasRarerBubble() => Board.MergeDataManager.GetTokens().Any(token => token.Modifier is BubbleTokenModifier
        && TokenBubble.LessonOf(token.Type) is var lesson && Array.IndexOf(Kinds, lesson) > Array.IndexOf(Kinds, Id) && !TutorialController.IsStepCompleted(lesson));
}
