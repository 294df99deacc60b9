using Lumora.Localization;
using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>The lesson about the first generator of a further chain: Zudo introduces it, and the button that tells what it produces.</summary>
public class AnotherParentTutorial : GeneratorTutorialRunner
{
    private sealed class ShowInfoStep(AnotherParentTutorial lesson) : InfoStep(lesson)
    {
        public override void Prepare()
        {
            OnStarted();
            if (lesson.FindGenerator(lesson.ParentType) is { } generator)
                Introduce(generator, Texts.MessageBox.Tutorials.YouVeFound, TutorialStepName.FTUE_parent_new_zudo_msg_1_clicked, NameTheButton).Forget();
            else
                OnCompleted();
        }

        // The box that the button opens comes after the speech, and the lesson does not wait for it.
        private void NameTheButton()
        {
            var button = InfoButton.Collider!.Bounds;
            TutorialMask.MoveAround(button).Forget();
            Say(new()
            {
                Person = Person.Zudo,
                Text = Texts.MessageBox.Tutorials.TapHereToSee,
                Position = MentorPlace.Beside(button, button.Center.Y + 9),
                Opened = () => PointAtInfo(() =>
                {
                    lesson.ReportInfo(TutorialStepName.FTUE_parent_new_infobar_clicked);
                    BaseMessageBox.CloseComplete += OnBoxClosed;
                    BaseMessageBox.CloseLast();
                }),
                Closed = () =>
                {
                    lesson.OnExplained();
                    OnCompleted();
                },
                Rejected = OnCompleted,
                Dropped = OnCompleted,
            });
        }

        private void OnBoxClosed(BaseMessageBox box)
        {
            if (box is not TokenInfoMessageBox)
                return;
            BaseMessageBox.CloseComplete -= OnBoxClosed;
            lesson.ReportInfo(TutorialStepName.FTUE_parent_new_infopopup_closed);
        }
    }

    private static readonly AnalyticsHelper _analytics = new(TutorialName.FTUE_parent_new);

    /// <summary>The type of the generator.</summary>
    [Stored] private TokenType _tokenType;

    public override TutorialId Id => TutorialId.SecondParent;

    protected virtual TokenType ParentType => _tokenType;
    protected override AnalyticsHelper Analytics => _analytics;
    protected override bool IsDue => HasParentData();
    protected override bool CanBegin => FindGenerator(ParentType) is not null;

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        FillQueue();
        Subscribe();
    }

    public override void Subscribe()
    {
        base.Subscribe();
        TokenWrapper.Upgraded += OnMerged;
    }

    public override void Unsubscribe()
    {
        base.Unsubscribe();
        TokenWrapper.Upgraded -= OnMerged;
    }

    /// <summary>Reports a step about the box that tells what the generator produces.</summary>
    protected virtual void ReportInfo(string step) => Analytics.Step(step);

    protected virtual void OnExplained() { }

    protected void FillQueue() => Queue.Add(new ShowInfoStep(this));

    protected override bool Concerns(TokenWrapper holder) => holder.TokenData.Type == ParentType && holder.TokenData.Modifier is ParentTokenModifier;

    private bool HasParentData() =>
        GameService.MainGameContainer.MergeDataManager.GetTokens().Any(token => token.Type == ParentType && token.Modifier is ParentTokenModifier);

    private void OnMerged(TokenWrapper holder)
    {
        if (!Concerns(holder))
            return;
        // The step's name speaks of the purse, but it is reported for every chain.
        _analytics.AutoIncrementStep(TutorialStepName.FTUE_parent_new_merge_purse_level_4);
        TryStart();
    }
}
