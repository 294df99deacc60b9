using Lumora.Data;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>The lesson about the storage: a box shows how it works when the player first opens it or puts something in.</summary>
public sealed class MergeStorageTutorialRunner : TutorialRunner
{
    private sealed class MessageBoxStep(TutorialId lesson) : PlayedSceneStep<TutorialMergeStorageInfoBox, TutorialMergeStorageInfoBox.TutorialMergeStorageInfoBoxParam>(
        lesson, Analytics, TutorialStepName.Merge_storage_message_showed, TutorialStepName.Merge_storage_message_closed)
    {
        protected override TutorialMergeStorageInfoBox.TutorialMergeStorageInfoBoxParam Scene => new()
        {
            Person = Person.Dera,
            Text = Texts.MessageBox.TutorialStorage.YouCanStore,
            BottomText = Texts.MessageBox.TutorialStorage.YouCanTake,
            Position = new(0, 0, -1),
            CloseOnClick = true,
            ShowBlur = true,
            TokenType = TokenType.BodyCare,
        };
    }

    private static readonly AnalyticsHelper Analytics = new(TutorialName.Merge_storage);

    public override TutorialId Id => TutorialId.MergeStorage;
    public override TutorialQueue Queue { get; } = [];

    public override void Prepare()
    {
        if (IsCompleted || !ConstantsConfig.EnableStorage)
            return;
        Queue.Add(new MessageBoxStep(Id));
        Subscribe();
    }

    public override void Subscribe()
    {
        StorageMechanics.StorageOpened += Begin;
        StorageMechanics.TokenDroppedIntoStorage += Begin;
    }

    public override void Unsubscribe()
    {
        StorageMechanics.StorageOpened -= Begin;
        StorageMechanics.TokenDroppedIntoStorage -= Begin;
    }

    public override void OnStarted()
    {
        base.OnStarted();
        Analytics.Step(TutorialStepName.Merge_storage_triggered);
    }

    public override void OnCompleted()
    {
        base.OnCompleted();
        Analytics.Step(TutorialStepName.Merge_storage_completed);
    }

    // While another lesson runs, the storage works without this one.
    private void Begin()
    {
        if (TutorialController.IsRunning)
            return;
        Unsubscribe();
        Start();
    }
}
