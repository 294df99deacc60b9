/*
 * Introduces a kind of token with two speeches in a row while a mask singles the token out.
 * Prepare queues the only step and starts listening for the token. IsDue looks through the saved
 * tokens, so that the inherited page rule can open the board, while CanBegin needs the token on
 * the open grid. The subclasses supply the token type and the texts, and may narrow through
 * IsKnown which saved tokens count.
 */
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>A lesson in which Zudo says two sentences about a kind of token that the player meets for the first time.</summary>
public abstract class CoffeeTutorialRunner : BoardTutorialRunner
{
    private sealed class HighlightTokenStep(CoffeeTutorialRunner lesson) : TutorialStep(lesson.Id)
    {
        private TokenWrapper _tokenWrapper = null!;

        public override void Prepare() => Introduce().Forget();

        private async Task Introduce()
        {
            // If the token has gone by now, the step completes without a word, so that the lesson
            // does not wait for a speech that never opens.
            if (lesson.FindToken() is not { } holder)
            {
                OnCompleted();
                return;
            }
            _tokenWrapper = holder;
            // The row is brought into view first, because the speech and the mask take their
            // places from where the token then stands. If WhileRunning is cancelled meanwhile,
            // WaitAsync throws and no speech follows.
            await lesson.Board.Grid.ShowRow(holder.J).WaitAsync(WhileRunning);
            // The second speech is opened by the Closed callback of the first. A rejected or
            // dropped speech goes straight to End, so the step completes even if the second
            // sentence is never said. The mask from PointOut stays up until End.
            Speak(lesson.FirstText, PointOut, () => Speak(lesson.SecondText, TutorialHighLight.HighlightMessageBox<MentorMessageBox>, End));
        }

        private void Speak(string text, Action opened, Action closed) => Say(new()
        {
            Person = Person.Zudo,
            Text = text,
            Position = MentorPlace.Above(_tokenWrapper),
            CloseOnClick = true,
            Opened = opened,
            Closed = closed,
            Rejected = End,
            Dropped = End,
        });

        private void PointOut()
        {
            var (grid, place) = (lesson.Board.Grid, _tokenWrapper.Token.Transform.Position.AsVector2());
            TutorialMask.Show(new(place, Vector2.Zero, withScale: true, TutorialMask.MaskShape.Square), grid.CellOf(_tokenWrapper).Transform, 0.15f, grid.Transform.WorldScale.X).Forget();
            TutorialHighLight.HighlightMessageBox<MentorMessageBox>();
        }

        private void End()
        {
            TutorialMask.Hide().Forget();
            TutorialHighLight.Unhighlight();
            OnCompleted();
        }
    }

    public override TutorialQueue Queue { get; } = [];

    protected override bool IsDue => Board.MergeDataManager.GetTokens().Any(IsKnown);
    protected override bool CanBegin => FindToken() is not null;

    protected abstract TokenType TokenType { get; }
    protected abstract string FirstText { get; }
    protected abstract string SecondText { get; }

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        Queue.Add(new HighlightTokenStep(this));
        Subscribe();
    }

    protected override bool Concerns(TokenWrapper holder) => holder.TokenData.Type == TokenType;

    /// <summary>Whether a saved token is of the lesson's kind, and known to the player.</summary>
    protected virtual bool IsKnown(TokenData token) => token.Type == TokenType;

    private TokenWrapper? FindToken() =>
        Board.Grid.FindAny(token => token.Type == TokenType) is { HasToken: true } holder ? holder : null;
}

public sealed class CoffeeBeanTutorialRunner : CoffeeTutorialRunner
{
    public override TutorialId Id => TutorialId.CoffeeBeans;
    protected override TokenType TokenType => TokenType.CoffeeBeans;
    protected override string FirstText => Texts.MessageBox.Tutorials.IveFoundBeans;
    protected override string SecondText => Texts.MessageBox.Tutorials.NowYouNeed;

    /// <summary>
    /// IsDue asks this, so beans that are locked, hidden or boxed do not make the lesson due. A
    /// token without a modifier passes, since null matches none of the three types.
    /// </summary>
    protected override bool IsKnown(TokenData token) =>
        base.IsKnown(token) && token.Modifier is not (LockedTokenModifier or HiddenTokenModifier or BoxedTokenModifier);
}

/// <summary>
/// Keeps the base's IsKnown, so even a locked or boxed machine among the saved tokens makes this
/// lesson due.
/// </summary>
public sealed class CoffeeMachineTutorialRunner : CoffeeTutorialRunner
{
    public override TutorialId Id => TutorialId.CoffeeMachine;
    protected override TokenType TokenType => TokenType.EspressoMachine;
    protected override string FirstText => Texts.MessageBox.Tutorials.LookYouvefound;
    protected override string SecondText => Texts.MessageBox.Tutorials.UpgradeItTo;
}
