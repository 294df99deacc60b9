namespace Lumora.Merge;

/// <summary>
/// Prepares pictures and sounds on other threads shortly before the board needs them. This is only for what ships with the game and is about to be
/// shown, because a prepared picture holds its pixels until then. Nothing here counts as seen by the player.
/// </summary>
public static class BoardPreloader
{
    /// <summary>The looks of all customers. Who comes next is known too late, so all are prepared, and stay so while a board is open.</summary>
    public static IEnumerable<Skin> Customers => Resources.Load<SkeletonData>("Characters/Customers/Customer")!.Skins;

    /// <summary>Prepares what the first opening of a board and the first moves will need. Called while the main page appears.</summary>
    public static async Task WarmUp()
    {
        CodeWarmer.Run(Data.SerializedDataAOTInitializer.WriteSamples);
        CodeWarmer.Prepare<MergePage>();
        CodeWarmer.Prepare<SkeletonAnimation>();
        CodeWarmer.Prepare<Data.TriggerActionsDataManager>();
        await Resources.Prepare(Game.Running, "Merge/Boxes", "Merge/Locks");
        await LoadIcons();
        await MergePool.Fill(Game.Running);
        await GridBoxesLockPool.Fill(Game.Running);
        await Resources.Prepare(Game.Running, "Effects/Board", "Effects/Cleaning", "Effects/Looks");
        await VFX.Fill(Game.Running);
        await MergeVFXPool.Fill(Game.Running);
        await PrepareCustomers();
    }

    /// <summary>Prepares the pictures and sounds of a board while its page is created.</summary>
    public static void PrepareBoard(IEnumerable<TokenData> tokens)
    {
        Sprite.Prepare(Resources.List("Merge/Board").Where(static name => name.EndsWith(".svg") && !name.Contains("small")).Select(static name => name[..^4]));
        foreach (var token in tokens.Where(IsOnShow))
            PreparePicture(token.Type, token.Level);
        // Any merge may bring the first bubble.
        Resources.Load<SkeletonData>("AnimatedTokens/Bubble/Bubble")!.DefaultSkin.PrepareForGood();

        SoundClip?[] sounds =
        [
            Sounds.Merge.m_obj_click, Sounds.Merge.m_click_empty, Sounds.Merge.m_obj_take, Sounds.Merge.m_obj_drop, Sounds.Merge.m_obj_false,
            Sounds.Merge.m_obj_add, Sounds.Merge.m_obj_collect_true, Sounds.Merge.m_obj_light, Sounds.Merge.m_move_no, Sounds.Merge.m_box_break,
            Sounds.Merge.m_obj_collect, Sounds.Merge.m_obj_collect_rich, Sounds.Merge.board_full, Sounds.Merge.energy_burst_tap, .. Enumerable.Range(1, 8).Select(Token.MergeSound),
        ];
        foreach (var sound in sounds)
            sound?.Prepare();
    }

    /// <summary>Prepares the pictures of the next level of a token that has come onto the board, and of its products.</summary>
    public static void PrepareWhatFollows(TokenData token)
    {
        if (!IsOnShow(token))
            return;
        PreparePicture(token.Type, token.Level + 1);
        var config = TokensConfig.GetConfig(token.Type, token.Level);
        foreach (var child in (config as IProducerConfig)?.ChildItems ?? (config as PowerupBoxConfig)?.ChildItems ?? [])
            PreparePicture(child.Item.Type, child.Item.Level);
        if (token.Modifier is BubbleTokenModifier && TokensConfig.BubbleConfig.GetConfig(token.Type, token.Level)?.TokenToDrop is { } leftover)
            PreparePicture(leftover.Type, leftover.Level);
    }

    private static async Task LoadIcons()
    {
        var tokens = GameService.MainGameContainer.MergeDataManager.GetTokens().Where(IsOnShow).DistinctBy(static token => (token.Type, token.Level));
        foreach (var some in tokens.Chunk(3).ToList())
        {
            await Wait.NextFrame(Game.Running);
            foreach (var token in some.Where(static token => TokenHelper.ShippedIcon(token.Type, token.Level) != null))
            {
                PrepareWhatFollows(token);
                await TokenHelper.LoadIcon(token.Type, token.Level, Game.Running);
            }
        }
    }

    private static async Task PrepareCustomers()
    {
        foreach (var customer in Customers)
        {
            await Wait.Seconds(0.4, Game.Running);
            foreach (var picture in customer.Sprites)
                picture.PrepareOnGpu();
        }
    }

    public static void PreparePicture(TokenType type, int level) => TokenHelper.ShippedIcon(type, level)?.Prepare();

    /// <summary>Prepares a picture for the card of a new order without waiting. The card grows from nothing, so it may come late.</summary>
    public static void PrepareOrderPicture(TokenType type, int level) => TokenHelper.ShippedIcon(type, level)?.PrepareWithoutWaiting();

    private static bool IsOnShow(TokenData token) => token.Modifier is not (BoxedTokenModifier or HiddenTokenModifier or PlayerLevelLockTokenModifier);
}
