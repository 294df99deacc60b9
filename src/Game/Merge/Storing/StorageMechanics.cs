using Lumora.Data;
using Lumora.Events;
using Lumora.Localization;
using Lumora.Tutorials;

namespace Lumora.Merge;

/// <summary>
/// Moves tokens between the board and its storage. Each move is saved in one write before anything moves on screen, so a token is neither lost nor
/// doubled if the game ends in between.
/// </summary>
public sealed class StorageMechanics : BaseMergeMechanic
{
    private const float ShrinkTime = 0.1f, CloseDelay = 0.36f;
    /// <summary>About how long a popup takes to disappear, in seconds.</summary>
    private const float PopupFadeTime = 0.2f;

    /// <summary>Raised when the storage opens, before its popup. If the storage's lesson begins now, the popup waits for that.</summary>
    public static event Action? StorageOpened;
    public static event Action? TokenDroppedIntoStorage;

    /// <summary>The storage's button. Null until a board has opened with the feature unlocked.</summary>
    public MergeStorage? Storage { get; private set; }
    public bool IsStorageFull => Stored.Count >= DataManager.StorageCellsCount;

    private List<StorageData.StorageTokenData> Stored => DataManager.StorageData.Tokens;

    public override void Subscribe() => TokenWrapper.DroppedIntoStorage += OnDroppedIntoStorage;

    public override void OnPageOpenStart()
    {
        if (Storage != null || !ConstantsConfig.EnableStorage || !FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.Storage))
            return;
        Storage = MergePool.Get<MergeStorage>("MergeStorage")!;
        Storage.Object.SetupToParent(Game.StorageContainer.Object);
        Storage.Opened += OnStorageOpened;
    }

    public override void Unsubscribe()
    {
        TokenWrapper.DroppedIntoStorage -= OnDroppedIntoStorage;
        TutorialController.Complete -= OnTutorialCompleted;
        if (Storage == null)
            return;
        Storage.Close();
        BasePopup.Close(typeof(StoragePopup));
    }

    private void OnStorageOpened()
    {
        // The lesson about the storage may begin inside this event.
        StorageOpened.Raise();
        if (TutorialController.CurrentTutorialId == TutorialId.MergeStorage)
            TutorialController.Complete += OnTutorialCompleted;
        else
            OpenStoragePopup();
    }

    private void OnTutorialCompleted(TutorialId id)
    {
        if (id != TutorialId.MergeStorage)
            return;
        TutorialController.Complete -= OnTutorialCompleted;
        OpenStoragePopup();
    }

    private void OpenStoragePopup() => PopupManager.Open<StoragePopup>(
        new StoragePopup.Param { GameContainer = GameContainer, Storage = Storage!, CellClicked = cell => SpawnToken(cell).Forget() }, closeLast: false);

    private void OnDroppedIntoStorage(TokenWrapper holder)
    {
        if (!MergeCatchEventManager.CanDropTokenInStorage(holder.TokenData))
        {
            holder.Return(wrongMerge: true);
            MergePopupLabelVFX.Show(Texts.Message.CantDropButterflyIntoStorage, new(0, 0, -15), LayerHelper.Page);
            return;
        }
        if (Storage == null || IsStorageFull || holder.TokenData.Modifier is IBubbleTokenModifier || !holder.Token.CanDropInStorage || TutorialController.IsRunning)
        {
            holder.Return(wrongMerge: true);
            return;
        }
        Storage.OnHoverExit();
        holder.Hold();
        holder.SetChecked(false, false);
        (holder.Token as ITokenVfxStoppable)?.ForceStopVFX();
        Game.SelectedToken = null;

        Stored.Add(new() { IndexInStorage = Stored.Count, Token = holder.TokenData });
        Game.Grid.Remove(holder.Token, release: false);
        ShrinkInto(Storage, holder).Forget();
        TokenDroppedIntoStorage.Raise();
    }

    private async Task ShrinkInto(MergeStorage storage, TokenWrapper holder)
    {
        var view = holder.Token.Transform.SetPositionZ(storage.Position.Z - 2);
        Sounds.Merge.m_obj_drop.PlaySound();
        storage.Bounce();
        holder.Token.DoFade(0, Eases.InQuad).Forget();
        view.MoveTo(storage.Position with { Z = view.Position.Z }, ShrinkTime);
        try
        {
            await view.DOScaleXY(0.4f, ShrinkTime).With(Eases.InQuad).Ended(Game.WhileOpen);
        }
        finally
        {
            if (Engine.Game.IsRunning)
                MergePool.Release(holder);
        }
    }

    private async Task SpawnToken(StorageCell cell)
    {
        if (Game.WhileOpen.IsCancellationRequested || Game.Grid.GetFree() is not { } free)
            return;
        var stored = cell.StorageTokenData!;
        cell.Clear();
        DataFolder.WriteTogether();
        DataManager.RemoveFromStorageAt(stored.IndexInStorage);
        var flying = Game.Grid.Spawn(free.I, free.J, stored.Token, cell.Position, delay: 0, fromParent: false).Token.Object;

        // The token starts in front of the popup, and lands on the page.
        flying.SetLayer(cell.Object.Layer, withChildren: true);
        await Wait.Seconds(CloseDelay, Game.WhileOpen);
        if (Storage!.IsOpened)
            BasePopup.Get<StoragePopup>()!.BackPressed();
        await Wait.Seconds(PopupFadeTime, Game.WhileOpen);
        flying.SetLayer(flying.Parent!.Layer, withChildren: true);
    }
}
