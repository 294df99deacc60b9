namespace Lumora;

/// <summary>Takes over the requests to open one page, such as for a lesson that must come first.</summary>
public interface IBasePageOpenRule
{
    /// <summary>Whether the rule takes the request to open its page over. It is asked at each request.</summary>
    bool IsActive { get; }

    /// <summary>Prepares the rule. It is called at the start of the game, for the rules that have been added by then.</summary>
    void Init();

    /// <summary>Runs in place of opening the page, with the parameters that the page would have got.</summary>
    void Start(ViewParam? param);
}
