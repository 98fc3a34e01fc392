/*
 * Passes the QX_Analytics.ResetInGameTime method to the AnalyticsCall base as its call.
 */
using JollyDishes;

namespace Kelvo.ToolKit.AppFlow;

public sealed class QX_AnalyticsResetInGameTime() : AnalyticsCall(QX_Analytics.ResetInGameTime);
