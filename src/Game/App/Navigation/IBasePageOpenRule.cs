namespace Lumora;

/// <summary>Takes over the requests to open one page, such as for a lesson that must come first.</summary>
public interface IBasePageOpenRule
{
    /// <summary>Asked at each request.</summary>
    bool IsActive { get; }

    /// <summary>At start-up, for the rules that have been added by then.</summary>
    void Init();

    /// <summary>In place of the opening, with what that was given.</summary>
    void Start(ViewParam? param);
}
