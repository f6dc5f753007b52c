/*
 * Numbers the languages a text can be in, from 0 for Japanese to 16 for any other.
 */
namespace lumet.tarn.util;

public enum Languages
{
    Japanese = 0,
    English = 1,
    Chinese = 2,
    TraditionalChinese = 3,
    Korean = 4,
    Thai = 5,
    French = 6,
    German = 7,
    Italian = 8,
    Spanish = 9,
    Portuguese = 10,
    Russian = 11,
    Arabic = 12,
    Hindi = 13,
    Turkish = 14,
    Indonesia = 15,
    Other = 16,
}
