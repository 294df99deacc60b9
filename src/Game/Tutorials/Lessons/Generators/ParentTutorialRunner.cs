/*
 * Waits until a generator on the board has no charges left, points it out, then lets the player
 * refill it without paying. Prepare queues the two steps and starts listening; from then on a
 * spent charge that empties a generator calls TryStart. The first step picks the generator and
 * leaves it in _tokenWrapper, and the second reads it from there, so their order in the queue
 * matters. Charges can come back while the player reads, so the second step tests the generator
 * again before it acts.
 */
using Lumora.Localization;
using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>The lesson about generators that run out of charges: Zudo refills the first such one for nothing.</summary>
public sealed class ParentTutorialRunner : BoardTutorialRunner
{
    private sealed class OutOfChargesStep(ParentTutorialRunner lesson) : BoardStep(lesson)
    {
        protected override async Task Teach()
        {
            // Leaves _tokenWrapper as it was, so on a first run the next step finds null and only
            // hides the mask.
            if (lesson.FindDry() is not { } holder)
                return;
            lesson._tokenWrapper = holder;
            HoldInPlace(holder);
            await Board.Grid.ShowRow(holder.J).WaitAsync(WhileRunning);
            Board.SelectedToken = holder;
            TutorialMask.Show(new(holder.Position2D, Vector2.Zero, withScale: true, TutorialMask.MaskShape.Square), Board.Grid.CellOf(holder).Transform, 0.15f, Board.Grid.Transform.WorldScale.X).Forget();
            await Tell(Texts.MessageBox.Tutorials.RunOut, MentorPlace.Above(holder));
            Analytics.Step(TutorialStepName.Merge_parent_zudo_msg_1_clicked);
        }
    }

    private sealed class SkipTimerStep(ParentTutorialRunner lesson) : BoardStep(lesson)
    {
        protected override async Task Teach()
        {
            // The generator may have got new charges during the speech.
            if (lesson._tokenWrapper is not { } holder || !IsDry(holder))
            {
                // The mask was put up by the step before, so this early way out has to take it
                // down.
                TutorialMask.Hide().Forget();
                return;
            }
            IntroduceGems();
            if (Board.SelectedToken != holder)
                Board.SelectedToken = holder;
            if (!await OfferForFree(holder, Texts.MessageBox.Tutorials.HereSomeGemsThings, () => IsDry(holder)))
                return;
            Analytics.Step(TutorialStepName.Merge_parent_skip_clicked);
            // The wait for the player's answer takes time, so the charges are tested once more and
            // a generator that has some again keeps its timer.
            if (holder.Token is not TokenParent { HasCharges: false } generator)
                return;
            generator.SkipTimer(fromAds: false);
            Board.OnTokenInfoUpdated(generator);
        }
    }

    private static readonly AnalyticsHelper Analytics = new(TutorialName.Merge_parent);

    private TokenWrapper? _tokenWrapper;

    public override TutorialId Id => TutorialId.Parent;
    public override TutorialQueue Queue { get; } = [];

    /// <summary>
    /// This looks at the merge data, while CanBegin needs a holder on the grid that the steps can
    /// point at.
    /// </summary>
    protected override bool IsDue => MergeDataManager.GetTokens().Any(IsDry);
    protected override bool CanBegin => FindDry() is not null;

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        Queue.Add(new OutOfChargesStep(this), new SkipTimerStep(this));
        Subscribe();
    }

    public override void Subscribe()
    {
        base.Subscribe();
        // The event is static and would keep this runner alive and called, so Unsubscribe must
        // remove the same handler.
        ParentMechanics.ChargeSpentStatic += OnChargeSpentStatic;
    }

    public override void Unsubscribe()
    {
        base.Unsubscribe();
        ParentMechanics.ChargeSpentStatic -= OnChargeSpentStatic;
    }

    public override void OnStarted()
    {
        base.OnStarted();
        Analytics.Step(TutorialStepName.Merge_parent_triggered);
    }

    public override void OnCompleted()
    {
        Analytics.Step(TutorialStepName.Merge_parent_completed);
        base.OnCompleted();
    }

    protected override bool Concerns(TokenWrapper holder) => false;

    private static bool IsDry(TokenData token) => token.Modifier is ParentTokenModifier { ChargesLeft: 0 };
    private static bool IsDry(TokenWrapper holder) => holder.HasToken && holder.Token is TokenParent { HasCharges: false };

    /// <summary>
    /// The first filter uses the TokenData overload of IsDry and the second the TokenWrapper one,
    /// so saved charges and the live token must both be empty. With several matches the pick is
    /// random: the generator that CanBegin saw need not be the one the step gets.
    /// </summary>
    private TokenWrapper? FindDry() => Board.Grid.FindAll(IsDry).FindAll(IsDry).Random();

    private void OnChargeSpentStatic(TokenParent parent)
    {
        if (!parent.HasCharges)
            TryStart();
    }
}
