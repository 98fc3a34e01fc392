using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.App;

/// <summary>Holds the id of this installation, which is stored in the local preferences. The id must never appear in a log.</summary>
public static class IdentificationManager
{
    public const string USER_ID_KEY = "VORNUSERID", SERVICE_NAME = "VORNUSERSERVICE";

    private static string? userID;

    static IdentificationManager() => Statics.OnReset(() => userID = null);

    public static string? UserID
    {
        get
        {
            if (string.IsNullOrEmpty(userID)) userID = GetUserId();
            return userID;
        }
    }

    /// <summary>Makes sure that an id is stored.</summary>
    public static void Run() => GetUserId();
    public static string? GetUserId() => GetUserID_Android();

    /// <summary>
    /// Returns the stored id. Without a stored id, stores and returns the id of the device or, if the device has none, a new id. In spite
    /// of the name, the method works on every platform.
    /// </summary>
    public static string? GetUserID_Android() => LocalPrefs.GetBy(USER_ID_KEY) is { Length: > 0 } stored ? stored : Keep(GetUserID_IOS());

    /// <summary>Uses the platform's advertising id when no id is stored yet and the user allows tracking.</summary>
    public static void OnAndroidAID(string? advertisingId, bool trackingEnabled, string? error)
    {
        userID = LocalPrefs.GetBy(USER_ID_KEY);
        if (!string.IsNullOrEmpty(userID)) return;
        var allowedId = trackingEnabled ? advertisingId : null;
        userID = Keep(allowedId.Or(GetUserID_IOS()));
    }

    /// <summary>
    /// Returns the id of the device or, if the device has none, a new id. In spite of the name, the method works on every platform.
    /// </summary>
    public static string GetUserID_IOS() => Device.Id is { Length: > 0 } id ? id : Guid.NewGuid().ToString();
    public static string GetUserID_OTHER() => Device.Id;

    private static string Keep(string id)
    {
        LocalPrefs.SetBy(USER_ID_KEY, id);
        LocalPrefs.Save();
        return id;
    }
}
