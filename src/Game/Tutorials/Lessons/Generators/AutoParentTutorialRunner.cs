/*
 * Shows one message box about automatic generators, then lets the board check whether its own can
 * spawn. Prepare queues that single step and subscribes to token upgrades, and an upgrade that
 * yields an automatic generator calls TryStart. IsDue searches the tokens in MergeDataManager,
 * while CanBegin searches the grid of the board itself.
 */
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>The lesson about automatic generators: a box shows how one works, and then the player's own one begins to.</summary>
public sealed class AutoParentTutorialRunner : BoardTutorialRunner
{
    private sealed class MessageBoxStep(AutoParentTutorialRunner lesson) : PlayedSceneStep<TutorialAutoParentInfoBox, TutorialAutoParentInfoBox.TutorialAutoParentInfoBoxParam>(
        lesson.Id, Analytics, TutorialStepName.AutoParent_message_showed, TutorialStepName.AutoParent_message_closed)
    {
        protected override TutorialAutoParentInfoBox.TutorialAutoParentInfoBoxParam Scene
        {
            get
            {
                // The first automatic generator found sets the type and level shown; if there is
                // none, the box shows a level 4 Toaster.
                var (type, level) = MergeDataManager.GetTokens().FirstOrDefault(IsAutoParent) is { } generator ? (generator.Type, generator.Level) : (TokenType.Toaster, 4);
                // Only the first child item counts. Toast is used when the config is of another
                // kind, has no child items, or its first item is null.
                var product = TokensConfig.GetConfig(type, level) is AutoParentConfig { ChildItems: [{ Item: { } first }, ..] } ? first.Type : TokenType.Toast;
                return new()
                {
                    Person = Person.Zudo,
                    Text = Texts.MessageBox.TutorialAutoParent.ThisItemFields,
                    BottomText = Texts.MessageBox.TutorialAutoParent.WithNo,
                    Position = new(0, 0, -1),
                    CloseOnClick = true,
                    ShowBlur = true,
                    TokenType = product,
                    ParentType = type,
                    ParentLevel = level,
                };
            }
        }

        protected override void End()
        {
            base.End();
            // The pattern tests the bare reference, whereas != also honours an operator that the
            // type may overload, so the two tests are not interchangeable.
            if (lesson.Board is { } board && board != null)
                board.GetMechanics<AutoParentMechanics>()?.CheckIfCanSpawn();
        }
    }

    private static readonly AnalyticsHelper Analytics = new(TutorialName.AutoParent);

    public override TutorialId Id => TutorialId.AutoParent;
    public override TutorialQueue Queue { get; } = [];

    protected override bool IsDue => IsAutoParentExists();
    protected override bool CanBegin => Board.Grid.FindAny(IsAutoParent) is not null;

    public override void Prepare()
    {
        // A completed lesson neither queues its step nor listens for upgrades.
        if (IsCompleted)
            return;
        Queue.Add(new MessageBoxStep(this));
        Subscribe();
    }

    public override void Subscribe()
    {
        base.Subscribe();
        // The event is static and keeps this runner reachable until Unsubscribe removes the same
        // handler.
        TokenWrapper.Upgraded += OnMerged;
    }

    public override void Unsubscribe()
    {
        base.Unsubscribe();
        TokenWrapper.Upgraded -= OnMerged;
    }

    public override void OnStarted() => Analytics.Step(TutorialStepName.AutoParent_triggered);

    public override void OnCompleted()
    {
        Analytics.Step(TutorialStepName.AutoParent_completed);
        base.OnCompleted();
    }

    protected override bool Concerns(TokenWrapper holder) => IsAutoParent(holder.TokenData);

    private static bool IsAutoParent(TokenData token) => token.Modifier is AutoParentTokenModifier;
    private static bool IsAutoParentExists() => MergeDataManager.GetTokens().Any(IsAutoParent);

    private void OnMerged(TokenWrapper holder)
    {
        if (Concerns(holder))
            TryStart();
    }
}
