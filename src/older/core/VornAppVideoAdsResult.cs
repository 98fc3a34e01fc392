/*
 * Tells how a video ad ended; only reject is negative.
 */
namespace Kelvo.ToolKit.Enums;

public enum VornAppVideoAdsResult { reject = -1, failed = 0, skipped = 1, finished = 2 }
