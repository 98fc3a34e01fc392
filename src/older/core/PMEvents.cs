/*
 * Holds the event names as constants, whose texts must match the names that the graphs use.
 */
namespace Kelvo.ToolKit.Core;

/// <summary>State-machine events that the toolkit's views send to the authored graphs.</summary>
public static class PMEvents
{
    /// <summary>
    /// The compiler copies a const into the assemblies that use it, so they must be rebuilt when a
    /// text changes.
    /// </summary>
    public const string cpOpenUIView = "VN_CP_OPEN_UIVIEW";
    public const string cpCloseUIView = "VN_CP_CLOSE_UIVIEW";
    public const string pgOpenUIView = "VN_PG_OPEN_UIVIEW";
    public const string pgSuccess = "VN_PG_SUCCESS";
    public const string pgReject = "VN_PG_REJECT";
    public const string pgClose = "VN_PG_CLOSE";
    public const string pgCloseUIView = "VN_PG_CLOSE_UIVIEW";
    public const string raClose = "VN_RA_CLOSE";
    public const string raSuccess = "VN_RA_SUCCESS";
    /// <summary>
    /// The text has CU where the name has contactUs, so a search for one misses the other.
    /// </summary>
    public const string contactUsClose = "VN_CU_CLOSE";
    public const string contactUsSuccess = "VN_CU_SUCCESS";
    public const string shareClose = "VN_SHR_CLOSE";
    public const string shareSuccess = "VN_SHR_SUCCESS";
}
