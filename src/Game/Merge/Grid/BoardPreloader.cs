namespace Lumora.Merge;

/// <summary>
/// Gets pictures and sounds ready on other threads a little before the board needs them. Only what ships with the
/// game and is about to be shown: a prepared picture holds its pixels until then. Nothing here counts as seen.
/// </summary>
public static class BoardPreloader
{
    /// <summary>While the page is created.</summary>
    public static void PrepareBoard(IEnumerable<TokenData> tokens)
    {
        Sprite.Prepare(Resources.List("Merge/Board").Where(static name => name.EndsWith(".svg") && !name.Contains("small")).Select(static name => name[..^4]));
        foreach (var token in tokens.Where(IsOnShow))
            PreparePicture(token.Type, token.Level);

        SoundClip?[] sounds =
        [
            Sounds.Merge.m_obj_click, Sounds.Merge.m_click_empty, Sounds.Merge.m_obj_take, Sounds.Merge.m_obj_drop, Sounds.Merge.m_obj_false,
            Sounds.Merge.m_obj_add, Sounds.Merge.m_obj_collect_true, Sounds.Merge.m_obj_light, Sounds.Merge.m_move_no, Sounds.Merge.m_box_break,
            Sounds.Merge.board_full, .. Enumerable.Range(1, 8).Select(Token.MergeSound),
        ];
        foreach (var sound in sounds)
            sound?.Prepare();
    }

    /// <summary>The next level of a token that has come onto the board, and what it produces.</summary>
    public static void PrepareWhatFollows(TokenData token)
    {
        if (!IsOnShow(token))
            return;
        PreparePicture(token.Type, token.Level + 1);
        if (TokensConfig.GetConfig(token.Type, token.Level) is IProducerConfig producer)
            foreach (var child in producer.ChildItems)
                PreparePicture(child.Item.Type, child.Item.Level);
    }

    /// <summary>Who comes next is known only in the frame that shows her. So all get ready, one after the other.</summary>
    public static async Task PrepareCustomers(CancellationToken whileOpen)
    {
        foreach (var customer in Resources.Load<SkeletonData>("Characters/Customers/Customer")!.Skins)
        {
            await Wait.Seconds(0.4, whileOpen);
            customer.Prepare();
        }
    }

    public static void PreparePicture(TokenType type, int level) => TokenHelper.ShippedIcon(type, level)?.Prepare();

    private static bool IsOnShow(TokenData token) => token.Modifier is not (BoxedTokenModifier or HiddenTokenModifier or PlayerLevelLockTokenModifier);
}
