/*
 * Scripts that save the ratings, or show those of the current language, on start.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

public sealed class LS_SaveRating : Script
{
    protected override void OnStart() => LS_InitializeSave.Save();
}

public sealed class LS_LogRating : Script
{
    /// <summary>
    /// If null, LSController's shared settings are used.
    /// </summary>
    public LSSettings? lsSettings;

    protected override void OnStart() => (lsSettings ?? LSController.lsSettings).ShowCurrentLangCharRatings();
}
